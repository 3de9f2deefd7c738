/*
 * Shows the state of the bridge and lets one stage be repaired for each opening of the panel. A
 * press checks place and materials, Repair fills the bar, and ConsoleRiddle then takes the payment
 * and raises the level. Init redraws everything from the progress afterwards.
 */
#include "game/world/places/bridge/BridgePanel.h"

#include "engine/base/Texts.h"
#include "game/app/media/LoadSprite.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/world/WorldRecords.h"
#include "game/world/places/Places.h"
#include "game/world/places/bridge/ConsoleRiddle.h"
#include "tables/bridge_def.h"

#include <algorithm>

COMPONENT_NAME(BridgePanel)

namespace {

constexpr float RepairSeconds = 5;
constexpr int Stages = 3;
enum : int {
	Repaired = 307,
	StageDone = 309,
	BridgeDone = 310,
	RepairIt = 312,
	SomethingMissing = 610,
	LeadsTo = 16540
};

} // namespace

void BridgePanel::Created() {
	OnClick("Button", [this] { OnClickRepair(); });
	ClosesOn({"Ret"});
	if (auto *row = CSV::bridge_def::Get(1)) SetDesc("Title", row->bridge_name());
	// A finished bridge starts out as done, so the costs stay hidden and the button merely closes.
	IsFinshRepair = ConsoleRiddle::IsBridgeFinished();
	Init();
}

void BridgePanel::Init() {
	int level = WorldRecords::Progress().BridgeLv;
	bool isFinished = ConsoleRiddle::IsBridgeFinished();
	// The display counts to the fixed 3, while the end is judged by MaxBridgeLv in the progress,
	// so the two have to agree.
	SetText("Lv", Word(Repaired) + Format("{0}/{1}", level, Stages));
	SetPicture("Top/Icon", LoadSprite::GetMapElement("Bridge_" + AsText(std::clamp(level, 0, Stages))));
	if (auto *row = CSV::bridge_def::Find(1)) SetDesc("Top/Desc", row->bridge_desc()); // of the gap
	if (isFinished) SetWord("Top/Desc", LeadsTo);
	SetText("FinishDesc", IsFinshRepair ? Word(isFinished ? BridgeDone : StageDone) : "");
	At("Material")->Show(!IsFinshRepair);
	At("Button")->Show(true);
	if (IsFinshRepair) return SetWord("Button/Text", Words::Confirm);
	ShowCosts("Material/List", ConsoleRiddle::StageCosts());
	LabelButton("Button", Places::Bridge, RepairIt);
}

void BridgePanel::OnClickRepair() {
	if (IsFinshRepair) return Close();
	if (SetsOutFor(Places::Bridge)) return;
	if (!ConsoleRiddle::StageCosts().AreMet()) return Toast(SomethingMissing);
	Run(Repair());
}

Task BridgePanel::Repair() {
	At("Material")->Show(false);
	// Without its button the panel cannot start a second repair while the bar fills.
	At("Button")->Show(false);
	co_await FillBar("Progress", RepairSeconds, [] { return Screen::WorldStands(); });
	// Payment comes only now, so materials that went missing while the bar was filling make this
	// false, and the button offers the repair again.
	IsFinshRepair = ConsoleRiddle::RepairStage();
	if (!IsFinshRepair) Toast(SomethingMissing);
	Init();
}
