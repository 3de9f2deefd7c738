#pragma once

#include "game/items/PropInfo.h"

#include <optional>

class MapWidgetNature;
namespace CSV {
class part_respond_event_def;
}

/// Where elements take their cost from and put their rewards: the backpack, or the bag of an exploration.
class ElementBag {
public:
	static ElementBag Backpack() { return ElementBag(false); }
	/// The one that the hero carries on his present map.
	static ElementBag Carried();
	/// He has another bag with him, as on an exploration or on the causeway.
	static bool LeavesBackpackAtHome();
	/// The name of what is put into the backpack: it is for home while the hero carries another bag.
	static std::string InBackpack(const std::string &name);
	/// Whether what he is given of that type waits for him there.
	static bool WaitsAtHome(int type);
	/// The name of an item that he is given, which says so.
	static std::string NameOfGift(int type, int id);

	bool IsOfExploration() const { return explores; }
	int Count(int type, int id) const;
	void Take(int type, int id, int num) const;
	/// The backpack can tell of it with a toast.
	void Give(const PropInfo &item, bool isShowHint) const;

private:
	explicit ElementBag(bool explores) : explores(explores) {}
	bool explores;
};

/// What an element asks for before it can be used.
struct ElementCost {
	const CSV::part_respond_event_def &row;
	ElementBag bag;

	bool Exists() const;
	/// The element cannot be used at all: its button only closes the pop-up.
	bool IsOnlyLookedAt() const;
	bool IsAtHand() const;
	/// False, with a toast, when too little is at hand.
	bool Check() const;
	void Take() const;
	/// "Needs: Rope (1/3)", red while something is missing.
	std::string Line() const;
};

/// What using a map element takes, gives and sets going. Each function does all of it at once, so that no save knows
/// half a use.
class MapElementModule {
public:
	/// What an element of type 1 or 2 has given.
	struct Gain {
		Records<PropInfo> items;
		struct Attribute {
			int id, amount;
		};
		std::vector<Attribute> attributes;
		bool isDropMissing = false;
	};

	/// Types 1 and 2.
	static Gain UseReward(const CSV::part_respond_event_def &row, MapWidgetNature &state);
	/// Type 7.
	static void OpenChest(const CSV::part_respond_event_def &row, MapWidgetNature &state);
	/// Type 14: from now on a tap leads straight to its riddle.
	static void UnlockRiddle(const CSV::part_respond_event_def &row, MapWidgetNature &state);
	/// What the statistics and the scene's riddle learn when an element of type 6 has been looked at.
	static void NoteStory(const CSV::part_respond_event_def &row);

	/// Marks an element used, stamps it and counts it.
	static void Complete(MapWidgetNature &state);
	/// One roll of a row of drop_def; nothing when there is no such row.
	static std::optional<Records<PropInfo>> Roll(int dropID);
	/// The record as the save holds it, for whoever keeps it beyond this frame. One from elsewhere is only pointed at.
	static std::shared_ptr<MapWidgetNature> Hold(MapWidgetNature &state);

	static bool IsOnVolcano(int id) { return id >= 500000 && id <= 500028; }
	/// Tells the statistics that an element of the volcanic island is done; nothing for any other.
	static void ReportVolcano(const CSV::part_respond_event_def &row);
	/// The same for a step of the riddles on all other maps.
	static void ReportRiddleStep(const CSV::part_respond_event_def &row, const std::string &step = {});
	/// Tells a story that nothing follows.
	static void Tell(int plotID, int eventState = 0);
};
