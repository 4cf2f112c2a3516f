// What quests count. The enum belongs to the daily quests. All floors report its events, so this short name needs no import.
global using QuestEvent = Tolvane.Town.Quests.DailyQuestManager.QuestEvent;
