#include "engine/base/Texts.h"
#include "engine/plays/PlayHand.h"
#include "engine/ui/Scroll.h"
#include "game/items/Backpack.h"
#include "game/items/BackpackModule.h"
#include "game/items/PropInfo.h"
#include "game/save/PlayerData.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/Input.h"
#include <algorithm>

namespace {

const std::string List = "PlayerInfoPanel/Content/BG/1/Right/3/Scroll View";

/// The play command `pick TYPE ID`: scrolls the open bag to an item and taps it. Its cell is named by its place in the
/// backpack, which depends on everything that dropped before.
std::optional<std::string> Pick(PlayHand &hand, std::string_view arguments) {
	std::vector<std::string> words = Split(Trim(arguments), " ");
	if (words.size() != 2) return "which type and id?";
	const Records<PropInfo> &bag = PlayerData::GetbackpackInfo()->PropList;
	auto item = std::ranges::find(bag, BackpackModule::GetProp(ToInt(words[0]), ToInt(words[1])));
	NodeRef list = Canvas::Node()->Child(List);
	if (item == bag.end() || !list) return "not in an open bag";

	constexpr int Steps = 10;
	std::string name = AsText(int(item - bag.begin()));
	for (int step = 0; step <= Steps; step++) {
		list->Get<Scroll>()->SetPosition({0, 1 - float(step) / Steps});
		hand.Do("wait 0.05");
		for (NodeRef group : list->Get<Scroll>()->Content()->Children()) {
			NodeRef cell = group->Child(name),
			        top = cell ? Input::HitTop(Canvas::ToScreen(cell->WorldPos())) : NodeRef();
			if (top && top->Inside(*cell))
				return hand.Do(Format("tap [{0}/Viewport/Content/*/{1}/Button]", List, name));
		}
	}
	return "out of reach";
}

const bool taught = PlayHand::Teach("pick", Pick);

} // namespace
