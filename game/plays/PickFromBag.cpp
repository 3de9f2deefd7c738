#include "engine/base/Texts.h"
#include "engine/plays/PlayHand.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Input.h"
#include "engine/ui/Scroll.h"
#include "game/items/Backpack.h"
#include "game/modes/expedition/BagShelf.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/save/PlayerData.h"

#include <algorithm>

namespace {

struct OpenBag {
	const Records<PropInfo> &items;
	NodeRef list;
};

/// That of an expedition, if it is open, or his own.
OpenBag FindOpenBag() {
	for (auto &shelf : Canvas::Node()->All<BagShelf>())
		if (shelf->node->Visible())
			return {OutMapSystem::Instance->outBackpack.propList, shelf->node->Child("Scroll View")};
	return {PlayerData::GetbackpackInfo()->PropList,
	        Canvas::Node()->Child("PlayerInfoPanel/Content/BG/1/Right/3/Scroll View")};
}

/// The play command `pick TYPE ID`: scrolls the open bag to an item and taps it. Its cell is named by its place in the
/// backpack, which depends on everything that dropped before.
std::optional<std::string> Pick(PlayHand &hand, std::string_view arguments) {
	std::vector<std::string> words = Split(Trim(arguments), " ");
	if (words.size() != 2) return "which type and id?";
	auto [bag, list] = FindOpenBag();
	auto item = std::ranges::find_if(bag, [type = ToInt(words[0]), id = ToInt(words[1])](const auto &prop) {
		return prop->Type == type && prop->ID == id;
	});
	if (item == bag.end() || !list) return "not in an open bag";

	constexpr int Steps = 10, FineSteps = 100; // for a bag with very much in it
	std::string name = AsText(int(item - bag.begin()));
	for (int step = 0; step <= Steps + FineSteps; step++) {
		float down = step <= Steps ? float(step) / Steps : float(step - Steps) / FineSteps;
		list->Get<Scroll>()->SetPosition({0, 1 - down});
		hand.Do("wait 0.05");
		std::vector<NodeRef> groups = list->Get<Scroll>()->Content()->Children();
		groups.push_back(list->Get<Scroll>()->Content()); // on expeditions there are none
		for (const NodeRef &group : groups) {
			NodeRef cell = group->Child(name),
			        top = cell ? Input::HitTop(Canvas::ToScreen(cell->WorldPos())) : NodeRef();
			if (top && top->Inside(*cell))
				return hand.Do(Format("tap [{0}]", top->Path().substr(Canvas::Node()->Path().size() + 1)));
		}
	}
	return "out of reach";
}

const bool pickTaught = PlayHand::Teach("pick", Pick);

} // namespace
