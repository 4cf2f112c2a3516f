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

    public static ContentFault Fault(string path, XElement at, string expected, Exception? cause = null) =>
        new(path, ((IXmlLineInfo)at).LineNumber, expected, cause);
}
