/*
 * Lists the islands of one channel and narrows them by the conditions that are ticked. Created
 * builds one item for each island and names it with the island's id. After that only visibility
 * changes: InitIslands reads the id back from the name and shows or hides the item. A toggle, the
 * changed event and the answer of GetAllInfo all end in InitIslands.
 */
#include "game/modes/islands/map/IslandsPlunderSerchPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "engine/ui/Toggle.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/modes/islands/IslandsPlunder.h"
#include "game/modes/islands/map/IslandsInfoPanel.h"
#include "game/modes/islands/map/IslandsPlunderMapPanel.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/ui/Screen.h"

#include <algorithm>

namespace IslandsPlunder {

COMPONENT_NAME(IslandsPlunderSerchPanel)
SCREEN(IslandsPlunderSerchPanel, .taps = Screen::Guided)

bool IslandsPlunderSerchPanel::Meets(const Island &island, int condition) {
	// A number outside the enum sets no condition, so it excludes no island.
	switch (condition) {
	case Own: return island.IsOwn();
	case Free: return !island.IsHeld();
	case Open: return island.IsHeld() && island.ProtectionLeft() <= 0;
	case Protected: return island.IsHeld() && island.ProtectionLeft() >= 0;
	case Awaited: return IslandsPlunder::Instance->userIslandInfo.WaitsFor(island.id);
	default: return true;
	}
}

void IslandsPlunderSerchPanel::Created() {
	enum : int { Title = 2892, Conditions, ChooseAny };
	constexpr int Labels[] = {2895, 2896, 2897, 2898, 2975};
	const auto &state = *IslandsPlunder::Instance;
	SetText("Title", Word(Title));
	SetText("Conditions", Format("{0} ({1}){2}", Word(Conditions), Word(ChooseAny), Word(Words::Colon)));
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	// Labels follows the order of Condition, whose values begin at 1: Free is 2 and takes
	// Labels[1], text 2896. A new condition needs a label and a node under Condition as well.
	for (int condition = Own; condition <= Awaited; condition++) {
		std::string path = Format("Condition/{0}", condition);
		SetText(path + "/Text", Word(Labels[condition - 1]));
		Find<Toggle>(path)->changed.Add([this, condition](bool on) {
			// insert and erase return different types, so both are cast to void to fit into one
			// conditional expression.
			on ? void(conditions.insert(condition)) : void(conditions.erase(condition));
			InitIslands();
		});
	}
	for (const auto &island : state.islandList) {
		if (island->channel != state.channelID || !island->Row()) continue;
		NodeRef item = Util::CloneObj(At("Item"), At("Scroll View/Viewport/Content"));
		item->name = AsText(island->id);
		item->Find<Text>("Text")->text = island->Name();
		item->Find<Image>("Icon")->sprite = IslandsInfoPanel::PictureOf(*island);
		item->Find<Button>("")->click.Set([id = island->id] {
			if (IslandsPlunderMapPanel::Me) IslandsPlunderMapPanel::Me->OnClickIsland(id);
		});
	}
	IslandsPlunder::changed->Add(*this, [this] { InitIslands(); });
	InitIslands();
	// Others have moved since the map was opened.
	IslandsPlunder::Instance->GetAllInfo(0, state.channelID, [](const Json &) { (*IslandsPlunder::changed)(); });
	TalkingDataMoudle::GameMonitorByKeyValuePair("群岛掠夺", "打开搜索界面", "*");
}

void IslandsPlunderSerchPanel::InitIslands() {
	bool isEmpty = true;
	// With nothing ticked all_of is true, and every island that is found shows. An item whose id
	// finds no island is hidden.
	for (const NodeRef &item : At("Scroll View/Viewport/Content")->Children()) {
		auto island = IslandsPlunder::Instance->Find(ToInt(item->name));
		item->Show(island && std::ranges::all_of(conditions, [&](int condition) { return Meets(*island, condition); }));
		if (item->Shown()) isEmpty = false;
	}
	At("Null")->Show(isEmpty);
}

} // namespace IslandsPlunder
