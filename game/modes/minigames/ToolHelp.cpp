/*
 * Fills a list with one line for each tool, a picture and a description from the table, and shows
 * it until the player goes back. The list is built anew at each Show, because the tools differ
 * from level to level.
 */
#include "game/modes/minigames/ToolHelp.h"

#include "engine/ui/Image.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/modes/minigames/ThreeConsumerBase.h"
#include "tables/remove_item_def.h"

namespace ThreeConsumerGames {

COMPONENT_NAME(ToolHelp)

void ToolHelp::Created() {
	OnClick("Ret", [this] { node->Show(false); });
}

void ToolHelp::Show(const std::vector<int> &tools) {
	constexpr int AboutTools = 2613;
	node->Show(true);
	SetText("Title", Word(AboutTools));
	NodeRef list = At("Scroll View/Viewport/Content");
	Util::RemoveChildren(list);
	auto tell = [&](int tool, const Sprite *picture) {
		NodeRef line = Util::CloneObj(At("Item"), list);
		line->Find<Image>("Image")->sprite = picture;
		// A tool without a row keeps its picture and gets an empty text.
		auto *row = CSV::remove_item_def::Get(tool);
		line->Find<Text>("Text")->text = row ? DescFormat::GetDesc(row->desc()) : "";
	};
	// A 0 stands for an empty place among the tools and gets no line.
	for (int tool : tools)
		if (tool != 0) tell(tool, LoadSprite::GetThreeConsumerFunctionBtn(tool));
	// The line about more room has a picture of its own and comes last, unless the list has named
	// that tool already.
	if (!Util::ArrayContain(tools, int(ThreeConsumerBase::MoreRoom)))
		tell(ThreeConsumerBase::MoreRoom, LoadSprite::GetThreeConsumerFunctionBtn("AddBox"));
}

} // namespace ThreeConsumerGames
