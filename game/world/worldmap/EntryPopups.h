#pragma once

class WorldMapPanel;

/// What the world map has to tell once when the hero steps out on it: the story that opens the campaign, the
/// expeditions behind the last fog, the volcano that rises from the sea, and the stories by which modes open.
class EntryPopups {
public:
	/// They are shown one after the other as soon as the screen is free. Those whose turn comes when the map has been
	/// left wait for the next time.
	static void Queue(WorldMapPanel &map);

	/// A mode describes its own in its folder.
	struct Story {
		int scene; ///< after which it is told
		bool (*isDue)();
		void (*tell)();
		bool (*isOver)(); ///< then the next one may come
	};
	struct Of {
		explicit Of(const Story &story);
	};
};
