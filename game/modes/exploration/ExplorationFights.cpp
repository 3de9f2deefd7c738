/*
 * Fits the fights of the exploration maps into the common fight screen through hooks that show the
 * capture button, take a capture and settle the result. Three types of fight share one set of
 * hooks, and the trial at the end has its own. The hooks take the fight's FightLayerID as a row of
 * survive_instance_event and work on the bag held by OutMapSystem. A fight ends here either by a
 * capture or by being settled; a won fight also counts for the tasks, except in the trial.
 */
#include "engine/base/Random.h"
#include "engine/base/Texts.h"
#include "engine/scene/Node.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "game/app/Words.h"
#include "game/app/text/DescFormat.h"
#include "game/fight/campaign/outings/SceneFightSettlePanel.h"
#include "game/fight/engine/FightSimulation.h"
#include "game/fight/engine/NewFightType.h"
#include "game/fight/engine/NewFightTypeModule.h"
#include "game/fight/replay/FightMode.h"
#include "game/fight/replay/NewFightPanel.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/modes/expedition/OutBackpack.h"
#include "game/modes/expedition/OutMapCapturePanel.h"
#include "game/modes/expedition/OutMapEventSettlePanel.h"
#include "game/modes/expedition/causeway/CausewayVisit.h"
#include "game/modes/exploration/OutMapFinishPanel.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/modes/exploration/RoleController.h"
#include "game/save/PlayerData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/tasks/TaskbarModule.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"
#include "game/units/HeroInfo.h"
#include "game/units/Pet.h"
#include "game/units/PetData.h"
#include "game/world/MapIds.h"
#include "game/world/clock/TimeSchedule.h"
#include "tables/pet_catch_def.h"
#include "tables/survive_instance_def.h"
#include "tables/survive_instance_event.h"
#include "tables/survive_monster_def.h"

#include <algorithm>

namespace {

enum : int { NothingCaught = 1491, NoItem = 2319, NoRoom = 3056, OnceItIsWeak = 15524 };
constexpr int NetType = 1, Net = 70042; ///< the item that a capture takes
constexpr int CaptureOdds = 1015;       ///< a row of pet_catch_def
// The limit itself still counts as weak: at 0.4 a capture is allowed, at 0.41 it is not. The
// button and the click both test against it.
constexpr float WeakEnough = 0.4f;      ///< of the enemy's hit points
constexpr size_t MostPets = 100;

int MapID() { return PlayerData::GetHero()->MoveState.MapID; }
// May be null when the fight's layer is no event, so callers test the result before they read it.
const CSV::survive_instance_event *EventOf(const NewFightPanel &screen) {
	return CSV::survive_instance_event::Find(screen.fight->FightLayerID);
}

/// Beyond the fog each fight begins with every companion whole, so none is missing between two of them.
void RaiseCompanions() {
	// On the causeway the companions are left as the fight left them.
	if (OutMapSystem::Instance->playerData.MapID != CausewayVisit::Causeway)
		NewFightTypeModule::UnitStateRecover(OutMapSystem::Instance->outBackpack.petList);
}

// Capturing

/// The species that can be caught in this fight, or 0.
int Catchable(const NewFightPanel &screen) {
	// A fight without an event, and an event whose pet_correspond_id is 0, both come out as 0,
	// which hides the button and ends a click early.
	return (MapID() == MapIds::AutumnMap || MapID() == MapIds::LavaMap) && EventOf(screen)
	           ? EventOf(screen)->pet_correspond_id()
	           : 0;
}

void ShowCaptureBtn(NewFightPanel &screen) {
	NodeRef button = screen.node->At("Capture");
	button->Show(Catchable(screen) != 0);
	if (!button->Shown()) return;
	// With half of the hit points left the button is seen but can't be used, and a second line
	// under the count of nets tells why.
	bool isWeak = screen.ShareLeft(false) <= WeakEnough;
	button->Get<Button>()->usable = isWeak;
	button->Find<Text>("Num")->text = Format("{0} ×{1}", PropModule::GetPropName(NetType, Net),
	                                         OutMapSystem::Instance->outBackpack.GetPropCount(NetType, Net)) +
	                                  (isWeak ? "" : "\n" + Word(OnceItIsWeak));
}

/// It counts as a win, and the fight is not settled.
void Capture(NewFightPanel &screen, const std::shared_ptr<Pet> &pet) {
	// The new pet is added after the others are restored, so this recovery does not touch it.
	RaiseCompanions();
	OutMapSystem::Instance->outBackpack.petList.push_back(pet);
	TaskbarModule::UpdateTaskbarState_Type5(PropType::Pet, pet->ID, 1);
	TaskbarModule::UpdateTaskbarState_Type200_201(screen.fight->FightLayerID);
	// The callback is taken out before it is called, so no later step of this screen can report
	// the end a second time.
	if (auto ended = std::exchange(screen.fightEndCallback, nullptr)) ended(FightSimulation::Won);
}

void OnClickCaptureBtn(NewFightPanel &screen) {
	OutBackpack &bag = OutMapSystem::Instance->outBackpack;
	// Tested again at the click, because the button shows only how things stood when it was last
	// drawn.
	if (Catchable(screen) == 0 || screen.ShareLeft(false) > WeakEnough) return;
	// Both refusals come before the net is taken, so a full bag of 100 pets or a missing net costs
	// nothing.
	if (bag.petList.size() >= MostPets) return Toast(NoRoom);
	if (bag.GetPropCount(NetType, Net) < 1) return Toast(NoItem);
	bag.DeleteProp(NetType, Net, 1);
	TimeSchedule::KeepGains(); // also a miss
	ShowCaptureBtn(screen);

	auto *odds = CSV::pet_catch_def::Get(CaptureOdds);
	// The greater catch_blood_def is, measured against FightMode::Certain, the more rolls succeed.
	// Without the row of odds the pet stays null, which is told like any other miss, and the fight
	// goes on.
	auto pet = odds && Random::Range(0, FightMode::Certain) < odds->catch_blood_def()
	               ? PetData::CreatPet(Catchable(screen))
	               : nullptr;
	Toast(pet ? Words::Caught : NothingCaught);
	if (!pet) return;
	LoadPanel::ClosePanel("OutMapEventSettlePanel");
	// The fight is halted before the win is handed on, as the card may stay open for a while
	// before Leave is called.
	screen.OnClickStopBtn();
	Capture(screen, pet);
	// This runs when the card is done with, so it tests whether the hero on the map and the fight
	// screen are still there.
	auto end = [fight = Ref(&screen)] {
		if (NewMap_2::RoleController::Me) NewMap_2::RoleController::Me->InvokeMoveListener();
		if (fight) fight->Leave();
	};
	// Without a card nobody else would call the end, and the player would be left in a halted
	// fight.
	if (auto card = Open<OutMapCapturePanel>())
		card->Init(*pet, end);
	else
		end();
}

// Settling

/// With its boss the visit is won. On a map that is kept it goes on.
void FinishVisit(NewFightPanel &screen) {
	auto *map = CSV::survive_instance_def::Get(OutMapSystem::Instance->playerData.MapID);
	// A missing row is handled like a map that is kept: the fight is left and no finish panel
	// opens.
	if (!map || map->quit_reset_def() != 0) return screen.Leave();
	screen.RestoreHero();
	if (auto panel = Open<NewMap_2::OutMapFinishPanel>())
		panel->Init(map->id(), FightSimulation::Won, screen.usePropList);
}

/// For the screen that tells of his death. The maps beyond the fog have their own, which names nobody.
void NoteKiller(const NewFightPanel &screen) {
	constexpr int BeatenBy = 202;
	HeroInfo &hero = *PlayerData::GetHero();
	// Only a death on the causeway gets a reason here; a defeat that the hero survives changes
	// nothing.
	if (hero.Hp > 0 || OutMapSystem::Instance->playerData.MapID != CausewayVisit::Causeway) return;
	auto *enemy = EventOf(screen) ? CSV::survive_monster_def::Find(EventOf(screen)->event_target()) : nullptr;
	if (enemy) hero.DeadInfo.Reason = Format(Word(BeatenBy), DescFormat::GetDesc(enemy->monster_name()));
}

void Settle(NewFightPanel &screen) {
	constexpr int LastEvent = 9; // an event_type
	double &hp = PlayerData::GetHero()->Hp;
	if (!screen.IsWon()) NoteKiller(screen);
	// A winner keeps at least one hit point: 0 becomes 1, while 35 stays 35.
	if (screen.IsWon()) hp = std::max(hp, 1.0);
	RaiseCompanions();
	// The owner of the fight hears the result before a panel opens, and after the hero and his
	// companions have been put right.
	if (screen.fightEndCallback) screen.fightEndCallback(screen.fight->FightResult);

	auto *event = EventOf(screen);
	if (screen.IsWon()) TaskbarModule::UpdateTaskbarState_Type200_201(screen.fight->FightLayerID);
	// Only a won last event finishes the visit. A lost one, and a fight without an event, go to
	// the settle panel.
	if (screen.IsWon() && event && event->event_type() == LastEvent) {
		FinishVisit(screen);
	} else {
		if (auto panel = Open<NewMap_2::OutMapEventSettlePanel>())
			panel->Init(screen.fight->FightLayerID, screen.fight->FightResult, nullptr);
	}
	if (event && MapID() == MapIds::AutumnMap)
		TalkingDataMoudle::GameMonitorByKeyValuePair("暮秋", screen.IsWon() ? "战斗胜利" : "战斗失败",
		                                             DescFormat::GetDesc(event->tips()));
}

FightMode OnExplorationMap(bool stopsWorld) {
	// The backdrop is a function because these modes are built when the program starts, before
	// there is a hero whose map could be read.
	return {
	    .backdrop = [] { return MapID() == MapIds::LavaMap ? "NewFight_4" : "NewFight_3"; },
	    .stopsWorld = stopsWorld,
	    .quit = FightMode::Skip,
	    .showCapture = ShowCaptureBtn,
	    .capture = OnClickCaptureBtn,
	    .settle = Settle,
	};
}

const FightMode::Of plain(NewFightType::新副本, OnExplorationMap(false));
const FightMode::Of autumn(NewFightType::新副本秋天, OnExplorationMap(true));
const FightMode::Of swamp(NewFightType::新副本沼泽, OnExplorationMap(true));

// The trial of the little red dragon

bool HandOverWin(NewFightPanel &screen) {
	// False hands nothing over and leaves a lost trial to SettleLostTrial.
	if (!screen.IsWon()) return false;
	// He is raised first so that the hit points shown next are those he goes on with.
	screen.RaiseFallenHero();
	NewFightPanel::ShowHeroHp();
	if (screen.fightEndCallback) screen.fightEndCallback(FightSimulation::Won);
	return true;
}

void SettleLostTrial(NewFightPanel &screen) {
	constexpr int GuardingTheEgg = 9900; // a text
	if (HeroInfo &hero = *PlayerData::GetHero(); hero.Hp <= 0) hero.DeadInfo.Reason = Word(GuardingTheEgg);
	if (auto panel = Open<SceneFightSettlePanel>())
		panel->Init(screen.fight->FightLayerID, screen.fight->FightResult, screen.Data());
}

const FightMode::Of trial(NewFightType::小红龙试炼,
                          {.stopsWorld = true, .handsOver = HandOverWin, .settle = SettleLostTrial});

} // namespace
