#pragma once

#include "engine/ui/Panel.h"
#include "game/items/PropInfo.h"
#include "game/ui/gestures/EntryTaps.h"

#include <functional>
#include <string>
#include <vector>

struct OutBackpack;

/// "Weight: 12.5/200", of an expedition's bag and of what can be carried.
std::string WeightOf(const OutBackpack &bag);

/// The things in a bag, with tabs that choose among them. The cells are called "0", "1" … by their places in the bag
/// and serve again when it is shown anew; a full bag gets its cells over several frames. Layouts place it with <shelf>,
/// or without tabs with <shelf style="plain">.
class BagShelf : public Panel {
public:
	std::function<void(const std::shared_ptr<PropInfo> &)> tapped, held;

	/// Everything, or only what helps in a fight.
	void ShowTabs(bool isBeforeFight = false);
	void Show(Records<PropInfo> items);

	void Frame() override;

private:
	void Choose(int tab);
	void AddCells();
	void Fill(size_t place);

	int chosenTab = 0; ///< a row of survive_tab_def; 0 for none, which shows everything
	Records<PropInfo> bag;
	std::vector<size_t> listed; ///< places in the bag
	std::vector<NodeRef> cells;
	EntryTaps taps;
};
