/*
 * Shows how a fight or a whole run ended. Init collects what the earlier fights brought, gives the
 * drop of the last win and lists both together. While the herd has animals left, the player can
 * fight once more or choose a number of fights; both ways end in AutomsticCallBack, which starts
 * the new run.
 */
#include "game/fight/campaign/outings/SceneFightSettlePanel.h"

#include "game/app/Words.h"
#include "game/fight/campaign/outings/HerdFights.h"
#include "game/fight/encounters/AutomaticBattlePanel.h"
#include "game/fight/engine/NewFightType.h"
#include "game/fight/engine/NewFightTypeModule.h"
#include "game/fight/replay/NewFightPanel.h"
#include "game/items/DropModule.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/ui/LoadPanel.h"
#include "game/units/HeroInfo.h"
#include "game/units/Monster.h"

COMPONENT_NAME(SceneFightSettlePanel)

namespace {
enum : int { FightOn = 148, FightSeveral = 152, WonWithoutHim = 20260 };
}

void SceneFightSettlePanel::Init(int EventID, int ResultID, std::shared_ptr<NewFightData> data) {
	fought = {ResultID, EventID, std::move(data), NewFightType::外出};
	Records<PropInfo> spoils;
	// Takes the list and leaves an empty one, even after a loss, so the next run does not show
	// these spoils again. They were given fight by fight, so a loss takes nothing back.
	if (NewFightPanel::Me) spoils = std::exchange(NewFightPanel::Me->runSpoils, {});
	if (!fought.IsWon()) return ShowLoss("", LinksOfIsland);
	// The only place where the last win is paid. Passing true tells Win that this panel lists the
	// items.
	for (const auto &item : HerdFights::Win(EventID, true).given) DropModule::Merge(spoils, *item);
	ShowWin("", spoils);
	Offer("Win/TrueBtn", Words::Confirm, [this] { OnClose(); });
	if (!PlayerData::GetHero()->IsCanSceneMapFight) { // he fell, which ends a run
		At("Win/Title/Desc")->Show(true);
		return SetText("Win/Title/Desc", Word(WonWithoutHim));
	}
	// Asked after Win, which has already taken the beaten animal from the herd.
	if (!HerdFights::CanGoOn(EventID)) return;
	Offer("Win/AutomsticBtn", FightSeveral, [this] { OnClickAutomstic(); });
	// The confirm button becomes the one for another single fight.
	Offer("Win/TrueBtn", FightOn, [this] { AutomsticCallBack(1); });
}

void SceneFightSettlePanel::OnClickAutomstic() {
	// Checked again on the click, because Troop is dereferenced below and may be null by then.
	if (!HerdFights::CanGoOn(fought.layer)) return;
	const GoOutConfigurationData &outing = *GameInfoData::Me->goOutConfigurationData;
	auto monster = Monster::CreateMonster(outing.EventTargetID, outing.EventTargetModelIndex, 1, false, false);
	if (auto chooser = Open<AutomaticBattlePanel>())
		chooser->Init(fought.layer, *HerdFights::Troop(fought.layer), monster, [self = Ref(this)](int num) {
			if (self) self->AutomsticCallBack(num);
		});
}

void SceneFightSettlePanel::AutomsticCallBack(int num) {
	LoadPanel::ClosePanel(node);
	// An open fight screen is used again for `num` fights. Without one, the monsters are set up
	// anew and a new screen is opened.
	if (NewFightPanel::Me) return NewFightPanel::Me->ReStartFight(num);
	NewFightTypeModule::InitMonsterUnit(*fought.data, fought.data->MonsterGatherID); // the last ones are beaten
	if (auto screen = Open<NewFightPanel>()) screen->Init(fought.layer, fought.data, NewFightType::外出, num);
}
