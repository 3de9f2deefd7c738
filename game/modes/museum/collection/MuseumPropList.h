#pragma once

#include "engine/ui/Panel.h"
#include "game/modes/museum/collection/PlaceObject.h"

#include <functional>
#include <map>
#include <optional>
#include <vector>

namespace Museum {

/// What the player has for the museum, under tabs: decorations by what they are, exhibits, companions, and coins that
/// can be made. Layouts place it with <museumlist>.
class MuseumPropList : public Panel {
public:
	enum Kind { Decorations = 1, Elements, ElementPets, Currencies };

	/// What a tap on an entry does.
	std::function<void(const MuseumProp &)> chosen;
	/// How many of a thing it says there are; the owned ones, unless this is told.
	std::function<int(const MuseumProp &)> count;
	/// Whether it leaves out what raiders have borrowed, which cannot be put up.
	bool hidesStolen = true;
	/// Gets each entry that was made, for what else it can do.
	std::function<void(const NodeRef &, const MuseumProp &)> added;

	/// Offers these kinds, and shows the tab that was open, else the first. `nothing` adds an entry without a thing,
	/// which is chosen as type -1.
	void Init(std::vector<Kind> kinds, bool nothing = false);
	/// The same things with their present counts.
	void ShowCounts();
	/// Lists all anew.
	void Refresh();
	/// Marks the one that is being used; none with an id of 0.
	void Mark(const MuseumProp &prop);

private:
	/// Of decorations there is a tab for each of their types.
	struct Tab {
		Kind kind = Decorations;
		int typeID = 0;
		int priority = 0;
		std::string name;
	};
	struct Item {
		MuseumProp prop;
		NodeRef node;
	};
	void InitTabs();
	void ShowTabs();
	std::vector<MuseumProp> Props() const;
	std::string WhereMoreComeFrom() const;
	void AddItem(const MuseumProp &prop);
	void ShowCount(const Item &item) const;

	std::vector<Kind> kinds;
	bool hasNothing = false;
	std::vector<Tab> tabs;
	size_t open = 0;
	MuseumProp marked;
	std::vector<Item> items;
};

}
