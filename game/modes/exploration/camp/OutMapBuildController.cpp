/*
 * Shows one building from its shared data and answers taps on it. Frame derives bar, colour and
 * picture from the data, and removes the node once the data says it was picked up or recycled. A
 * tap takes the building down in recovery mode; otherwise it goes through OnClickItem, and Use
 * then runs the building's function or has it repaired. Changes are made in the data, which
 * outlives the node.
 */
#include "game/modes/exploration/camp/OutMapBuildController.h"

#include "engine/base/Texts.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/fight/engine/FightSimulation.h"
#include "game/items/PropModule.h"
#include "game/items/costs/Costs.h"
#include "game/modes/expedition/OutMapDrugHousePanel.h"
#include "game/modes/expedition/OutMapEventSettlePanel.h"
#include "game/modes/exploration/MapItems.h"
#include "game/modes/exploration/NewSceneMapPanel.h"
#include "game/modes/exploration/OutMapSleepPanel.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/modes/exploration/RoleController.h"
#include "game/modes/exploration/camp/BuildPlacement.h"
#include "game/ui/Toast.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "tables/autumn_fire_button.h"

namespace NewMap_2 {

static constexpr int Trap = 5, LastWithUse = 2; ///< kinds of buildings
static constexpr Color WornOut{0.5f, 0.5f, 0.5f, 1};

void OutMapBuildController::Init(std::shared_ptr<OutMapBuildData> data) {
	buildData = std::move(data);
	buildData->IsWork = true; // whoever it held got free while he was away
	row = CSV::autumn_fire_button::Find(buildData->BuildID);
	bool isWalkedOn = buildData->GetBuildType() == Trap;
	// A trap does not block its boxes, since it has to be walked on.
	Cover(buildData->GetBuildRoundBox(), !isWalkedOn);
	node->Find<Button>("Image")->click.Add([this] { OnClickBuild(); });
}

void OutMapBuildController::Frame() {
	if (buildData->IsPickUp || buildData->IsRecycle) return TakeDown();
	float lost = buildData->InjuredPara();
	// The share lost runs from 0 for whole to 1 for destroyed; at 0.25 the bar is filled to 0.75.
	if (lost >= 1) buildData->IsDestory = true;
	node->At("Hp")->Show(lost > 0);
	node->Find<Image>("Hp/Image")->fill.amount = 1 - lost;
	node->At("Image/Meat")->Show(buildData->IsUse && buildData->GetBuildType() == Trap);
	auto picture = node->Find<Image>("Image");
	picture->color = buildData->BuildIsCanUse() ? Color() : WornOut;
	bool isBroken = buildData->IsDestory || (lost > 0 && buildData->IsBreakdown());
	// The sprite is loaded only when the building turns from whole to broken or back.
	if (std::exchange(looksBroken, isBroken) == isBroken) return;
	picture->sprite = LoadSprite::GetNewMapBuildImage(AsText(buildData->BuildID) + (isBroken ? "_Destory" : ""));
	picture->NativeSize();
}

void OutMapBuildController::OnClickBuild() {
	if (BuildPlacement::Me->IsRecoveryMode) return Recover();
	int type = buildData->GetBuildType();
	// Other kinds ignore a tap, though recovery mode above still takes them down.
	if (type <= LastWithUse || type == Trap) OnClickItem();
}

// Taking it down

/// What is whole goes back into the bag. Nobody takes down what is only damaged.
void OutMapBuildController::Recover() {
	constexpr int WouldFallApart = 10922, HoldsSomething = 10923;
	float lost = buildData->InjuredPara();
	// With nothing lost the plan goes back into the bag; with 0.4 lost the player is refused; what
	// is destroyed goes without giving anything back. A building that holds something is refused
	// before all this.
	bool isWhole = lost <= 0 && !buildData->IsDestory;
	if (buildData->IsUse) return Toast(HoldsSomething);
	if (lost > 0 && lost < 1 && !buildData->IsDestory) return Toast(WouldFallApart);
	if (isWhole) OutMapSystem::Instance->outBackpack.DropProp_OutMap(MapItems::Plan, buildData->BuildID, 1);
	TakeDown();
	Appear(false);
	NewSceneMapPanel::Me->ShowGrid(); // its boxes are free
}

void OutMapBuildController::TakeDown() {
	// The flags stay in the data after the node has gone, so whoever still holds it can tell that
	// the building is down.
	buildData->IsDestory = buildData->IsRecycle = true;
	node->Remove();
}

// Using it

void OutMapBuildController::Use() {
	if (!row) return;
	if (buildData->BuildIsCanUse() && !buildData->IsDestory) {
		enum : int { TentStands = 13441, SnareWaits = 13442 };
		// BuildFunction returns false when there was nothing to do, so the player is told why the
		// tap had no effect.
		if (!BuildFunction()) Toast(buildData->GetBuildType() == Trap ? SnareWaits : TentStands);
		return;
	}
	// A type below 1 names no price, so such a building cannot be repaired.
	if (row->repair_type() < 1) return;
	// A damaged building is repaired only after a question. One without damage that cannot be used
	// is paid for at once and then used with the same tap.
	if (buildData->InjuredNum != 0) return AskToRepair();
	if (Repair()) BuildFunction();
}

void OutMapBuildController::AskToRepair() {
	constexpr int Needs = 1681, IsDamaged = 3000, DoRepair = 3001, GiveUp = 3002;
	auto question = Open<SmallHintPanel>();
	if (!question) return;
	// Keeps the hero busy until the question closes, whichever way that happens.
	RoleController::Me->BeginWork(question);
	Costs costs = RepairCosts();
	std::string price = Word(Needs) + PropModule::GetPropName(costs[0].type, costs[0].id) + " " +
	                    HaveAndNeed(costs.Owned(costs[0]), costs[0].count);
	question->Init_3(
	    Word(Words::Note), Word(IsDamaged) + "\n" + price, Word(DoRepair), Word(GiveUp),
	    [self = Ref(this)] {
		    // The building may be gone before the player answers; the Ref then turns empty, where
		    // a plain pointer would dangle.
		    if (self) self->Repair();
	    },
	    [self = Ref(this)] {
		    // Giving up does more than close the question: the building is taken down, and its
		    // plan does not come back.
		    if (self) self->TakeDown();
	    },
	    Align::MiddleLeft);
}

Costs OutMapBuildController::RepairCosts() const {
	return Costs{{row->repair_type(), row->repair_id(), row->repair_quantity()}}.In(OperationPlace::NewMap);
}

bool OutMapBuildController::Repair() {
	constexpr const char *Needs = "需要#需要#Needs ", *Used = "消耗#消耗#Used ";
	bool isPaid = RepairCosts().Pay();
	Toast(DescFormat::GetDesc(isPaid ? Used : Needs) + PropModule::GetPropName(row->repair_type(), row->repair_id()) +
	      "*" + AsText(row->repair_quantity()));
	if (!isPaid) return false;
	buildData->Repair();
	// Use looks at this flag as well as at BuildIsCanUse, so a repaired building would stay out of
	// use if it were left set.
	buildData->IsDestory = false;
	buildData->InjuredNum = 0;
	return true;
}

/// False for one that only stands there.
bool OutMapBuildController::BuildFunction() {
	constexpr int Bed = 70013, MedicineBench = 70019, BenchDevice = 200001;
	if (buildData->BuildID == Bed) {
		Open<OutMapSleepPanel>();
	} else if (buildData->BuildID == MedicineBench) {
		auto bench = Open<OutMapDrugHousePanel>();
		// True even though no screen came up, or Use would say that the building only stands
		// there.
		if (!bench) return true;
		RoleController::Me->BeginWork(bench);
		bench->Init(BenchDevice, DescFormat::GetDesc(row->name()), {});
	} else if (buildData->GetBuildType() == Trap && buildData->IsUse) {
		// A trap that holds something is spent by emptying it: it is taken down first, and then
		// its event is settled like a fight that was won.
		int event = buildData->TriggerEventID;
		buildData->IsPickUp = true;
		TakeDown();
		if (auto panel = Open<OutMapEventSettlePanel>()) panel->Init(event, FightSimulation::Won, {});
	} else {
		// A trap that holds nothing ends here too, and Use then says that the snare still waits.
		return false;
	}
	return true;
}

} // namespace NewMap_2
