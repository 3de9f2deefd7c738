/*
 * Settles a lost fight on a map: the loser's share is paid first, then the log is written, the
 * fight is marked as lost, and the kind of fight decides whether the hero gets up again. Several
 * steps ask whether he is down, and both the sparing and ApplyToFeature may raise him, so their
 * order decides the outcome. Leave is a separate step that asks once more.
 */
#include "game/fight/encounters/fight/FightDefeat.h"

#include "game/app/Words.h"
#include "game/app/text/TimeFormat.h"
#include "game/fight/death/DeadPanel.h"
#include "game/fight/encounters/fight/EventFight.h"
#include "game/fight/encounters/fight/FightRewards.h"
#include "game/fight/encounters/fight/SnareFight.h"
#include "game/fight/encounters/fight/StoryFight.h"
#include "game/fight/encounters/popups/MutantsFailPanel.h"
#include "game/fight/encounters/rules/EventUnit.h"
#include "game/fight/encounters/rules/MonsterKind.h"
#include "game/modes/handymen/ArmorMiningModule.h"
#include "game/modes/handymen/HandyManModule.h"
#include "game/modes/handymen/HandyManSystem.h"
#include "game/modes/handymen/ScienceCity.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/offers/NoviceBenefit.h"
#include "game/units/HeroInfo.h"
#include "game/world/ExplorationSchedule.h"
#include "game/world/clock/TimeSchedule.h"
#include "game/world/places/bosses/Bosses.h"

static constexpr int YouFall = 22, RoundsAreOver = 12240; // texts

void FightDefeat::FightFail() {
	FightRewards(fight).FailReward();
	// The reason has to be read here, before anything below refills his HP.
	fight.stage.Tell(
	    InRed(fight.units.IsDown(EventUnit::Hero) ? Word(YouFall) : Format(Word(RoundsAreOver), fight.MaxRound)));
	fight.stage.Tell(InRed(Word(Words::Defeat)));
	if (fight.FightTimes < fight.MaxTimes) fight.stage.ShowSpoils(fight.DropInfoList); // of those won before
	fight.IsFight = false;
	fight.IsLost = true;
	fight.stage.ShowState();

	if (!IsSparedByFogShape()) ReportBoss();
	ApplyToFeature();
	// Comes after ApplyToFeature, so a kind of fight that restores the hero records no killer.
	if (fight.units.IsDown(EventUnit::Hero)) fight.RecordKiller();

	if (fight.Minfo->ID == KnownMonster::LittleFox) TalkingDataMoudle::GameEventMonitorNullPara("小狐狸战斗失败");
	GameInfoData::Me->noviceBenefit->PushTrigger_FailFight(fight.Minfo->ID);
	fight.ReportEvent("_失败");
}

/// It lets him live, once.
bool FightDefeat::IsSparedByFogShape() const {
	if (!fight.IsBoss(Bosses::Unbeatable)) return false;
	// The exchange sets the flag while reading it: the first loss finds false and goes on, a later
	// one finds true and returns here.
	if (std::exchange(PlayerData::Me->explorationSchedule->IsDefeatedByMutants, true)) return false;
	fight.units.SetHp(EventUnit::Hero, fight.units.GetUnitMaxHp(EventUnit::Hero));
	TimeSchedule::KeepGains(); // the story goes on from here
	Open<MutantsFailPanel>();
	LoadPanel::ClosePanel("FightEventPanel");
	return true;
}

void FightDefeat::ReportBoss() const {
	if (!fight.Minfo->IsBoss && fight.Minfo->ID != KnownMonster::Reported) return;
	std::string name = fight.units.GetFightName(EventUnit::Monster);
	TalkingDataMoudle::GameEventFail(name, fight.units.IsDown(EventUnit::Hero) ? "被" + name + "击败" : "逃跑");
}

// A case that breaks reaches RestoreHero at the end; one that returns leaves the hero as he is, as
// the default does.
void FightDefeat::ApplyToFeature() const {
	HandyManSystem &handymen = *PlayerData::Me->handyManSystem;
	switch (fight.ThisFightType) {
	case FightType::帮工每日Boss: HandyManModule::DayBossFought(false); break;
	case FightType::帮工巨型Boss: HandyManModule::BigBossHolds(fight.Minfo->Hp); break;
	case FightType::帮工试炼Boss: handymen.TrialFailTime = TimeFormat::GetNowSecondsTime(); break;
	case FightType::科技迷城事件: ArmorMiningModule::EventFail(GameInfoData::Me->miningSystem->EventID); break;
	case FightType::陷阱Boss: SnareFight::End(fight.Minfo->ID); break;
	case FightType::活动挑战: break;
	case FightType::地图元件:
		// Only the harmless monsters give him his strength back, so this case must return and not
		// break.
		if (StoryFight::IsHarmless(fight.Minfo->ID)) fight.RestoreHero();
		return StoryFight::Lost(fight.Minfo->ID);
	case FightType::伙伴追捕: return TalkingDataMoudle::GameMonitorByKeyValuePair("陷阱", "追捕失败", "*");
	default: return;
	}
	fight.RestoreHero();
}

void FightDefeat::Leave() const {
	if (fight.units.IsDown(EventUnit::Hero)) Open<DeadPanel>();
	LoadPanel::ClosePanel("FightEventPanel");
	if (fight.ThisFightType == FightType::陷阱Boss) SnareFight::Leave(true);
}
