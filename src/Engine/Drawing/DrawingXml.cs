using System.Xml;
using System.Xml.Linq;

namespace Tolvane.Engine.Drawing;

/// How every reader of our drawings opens one: each element keeps its line, so that a fault can name it.
public static class DrawingXml
{
    public static XElement Read(string path)
    {
        try
        {
            return XDocument.Load(path, LoadOptions.SetLineInfo).Root!;
        }
        catch (XmlException e)
        {
            throw new ContentFault(path, e.LineNumber, e.Message, e);
        }
    }

    /// What a file holds of things with a name of their own, in its order.
    public static IEnumerable<XElement> NamedGroups(XElement root) =>
        root.Elements().Where(e => e.Name.LocalName == "g" && e.Attribute("id") != null);

    public static ContentFault Fault(string path, XElement at, string expected, Exception? cause = null) =>
        new(path, ((IXmlLineInfo)at).LineNumber, expected, cause);
}
