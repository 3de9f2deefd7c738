/*
 * Runs a series of fights on a map by turns, without needing a screen: Prepare checks and stores
 * the request, then Run plays Rounds again and again, with a new monster in between, while IsFight
 * stays set. For a turn FightRule decides an exchange of blows, a FightAction plays it out, and
 * Settle looks whether somebody is down. End hands the outcome to FightVictory or FightDefeat and
 * then signals it through ended. Prepare must have succeeded first, as the rest reads Minfo and
 * MaxRound unchecked.
 */
#include "game/fight/encounters/fight/EventFight.h"

#include "game/fight/encounters/fight/FightAction.h"
#include "game/fight/encounters/fight/FightDefeat.h"
#include "game/fight/encounters/fight/FightRewards.h"
#include "game/fight/encounters/fight/FightVictory.h"
#include "game/fight/encounters/fight/StoryFight.h"
#include "game/fight/encounters/rules/EventUnit.h"
#include "game/fight/encounters/rules/FightRule.h"
#include "game/fight/encounters/rules/MonsterKind.h"
#include "game/modes/forever_equipment/CommonEffectModule.h"
#include "game/modes/handymen/HandyManModule.h"
#include "game/modes/handymen/HandyManSystem.h"
#include "game/modes/lost_land/LostLandInfo.h"
#include "game/save/PlayerData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/tasks/TaskbarModule.h"
#include "game/units/Attributes.h"
#include "game/units/HeroInfo.h"
#include "game/units/Monster.h"
#include "game/units/MonsterInfo.h"
#include "game/units/PetData.h"
#include "game/world/ExplorationSchedule.h"
#include "game/world/clock/TimeSchedule.h"
#include "game/world/places/bosses/Bosses.h"
#include "tables/game_para.h"

Global<Signal<FightType, bool>> EventFight::ended;

namespace {

constexpr int RoundLimit = 16; // a row of game_para
constexpr float AfterOpening = 0.3f, BeforeFirstTurn = 0.5f, ForRevival = 1, BetweenFights = 1;

enum FightTaskEvent : int {
	FogShapeFought = 120,
	GiantBossFought = 209,
	TrialFought = 211,
	LostLandChallenged = 217,
	ResourceMonsterFought = 218,
	CryptMonsterFought = 219,
	WidgetFought = 234,
};

/// Whoever is killed during one of these gets his health back at the next entry.
bool RestoresHero(FightType type, int monsterID) {
	return type == FightType::帮工每日Boss || type == FightType::帮工巨型Boss || type == FightType::帮工试炼Boss ||
	       type == FightType::科技迷城事件 || type == FightType::活动挑战 || type == FightType::陷阱Boss ||
	       (type == FightType::地图元件 && StoryFight::IsHarmless(monsterID));
}

} // namespace

bool EventFight::Prepare(const FightRequest &request) {
	auto *limit = CSV::game_para::Get(RoundLimit);
	// All checks stand before the first assignment, so a refusal leaves the fight as it was.
	if (!limit || !request.monster || !MonsterKind::Of(*request.monster) || !FightRewards::HasSource(request))
		return false;

	NowEventID = request.eventID;
	Minfo = request.monster;
	ThisFightType = request.type;
	MonsterIsCryptMonster = request.isOfCrypt;
	MonsterIsResourceMonster = request.isResource;
	FightDrop = request.dropID;
	FightFinishCallBack = request.onWon;
	FightTimes = MaxTimes = request.times;
	MaxRound = Truncate(limit->para());
	HandyManModule::SetMonsterAddon(ThisFightType, Minfo->ID);

	units.pet = PetData::GetFightPet();
	if (units.HasPet()) units.pet->MaxHp = Truncate(PetData::GetBaseAttrib(*units.pet, Attributes::Hp, true));
	skills.Clear(EventUnit::Hero);
	skills.Clear(EventUnit::Pet);
	HeroOldHp = PlayerData::GetHero()->Hp;
	// Kept in the player's data before the first blow falls, so that a fight broken off halfway
	// can still give the health back; 0 stands for nothing to give back.
	if (RestoresHero(ThisFightType, Minfo->ID)) PlayerData::Me->handyManSystem->HeroHp = HeroOldHp;
	// BonusOf goes by ThisFightType, which has to be set by now. The armour is read once and holds
	// for the whole series.
	units.HeroArmor = BonusOf(EventUnit::Hero, Bonus::Armour);
	units.PetArmor = BonusOf(EventUnit::Pet, Bonus::Armour);
	return true;
}

void EventFight::ReportBeginning() const {
	if (Minfo->IsBoss || Minfo->ID == KnownMonster::Reported)
		TalkingDataMoudle::GameEventBegin(units.GetFightName(EventUnit::Monster));

	auto count = TaskbarModule::UpdateTaskbarState_Type202_232;
	switch (ThisFightType) {
	case FightType::迷失之地挑战: count(LostLandChallenged); break;
	// Counted as the fight begins, so a lost try counts too.
	case FightType::迷失之地Boss: PlayerData::Me->ThisLostLandInfo->ChallengeBossTimes++; break;
	case FightType::帮工巨型Boss:
		TalkingDataMoudle::GameEventMonitor("帮工历练");
		count(GiantBossFought);
		break;
	case FightType::帮工试炼Boss:
		TalkingDataMoudle::GameEventMonitor("帮工试炼");
		count(TrialFought);
		break;
	case FightType::地图元件: count(WidgetFought); break;
	default: break;
	}
	// A monster that is both counts as a resource monster only.
	if (MonsterIsResourceMonster)
		count(ResourceMonsterFought);
	else if (MonsterIsCryptMonster)
		count(CryptMonsterFought);

	if (IsBoss(Bosses::Unbeatable)) {
		PlayerData::Me->explorationSchedule->IsFightMutants = true;
		TaskbarModule::UpdateTaskbarState_Type100_120(FogShapeFought);
	}
}

bool EventFight::PetIsCanFight() const {
	return ThisFightType != FightType::科技迷城事件 && Minfo->ID != KnownMonster::Duellist;
}

bool EventFight::CanRunAway() const {
	return ThisFightType != FightType::帮工每日Boss && ThisFightType != FightType::帮工巨型Boss;
}

bool EventFight::IsBoss(int id) const { return Minfo->IsBoss && Minfo->ID == id; }

void EventFight::RestoreHero() {
	units.SetHp(EventUnit::Hero, HeroOldHp);
	PlayerData::Me->handyManSystem->HeroHp = 0;
}

float EventFight::BonusOf(int unit, Bonus bonus) const {
	constexpr int InFights = 8; // the kind of effect
	if (ThisFightType == FightType::其他 || unit == EventUnit::Monster) return 0;
	return CommonEffectModule::GetAllEffectAddNum(InFights, unit, int(bonus));
}

Task EventFight::Run() {
	while (true) {
		co_await Rounds();
		// Rounds sets IsFight as it starts, so it has to be cleared by the time a fight's end is
		// dealt with, or another monster follows.
		if (!IsFight) co_return;
		co_await stage.Wait(BetweenFights);
		NextMonster();
	}
}

Task EventFight::RunAgain(int times) {
	FightTimes = MaxTimes = times;
	NextMonster();
	co_await Run();
}

/// Whatever the first one was, those after it are plain: of level 1 and without skills.
void EventFight::NextMonster() {
	Minfo = Monster::CreateMonster(Minfo->ID, Minfo->ModleIndex, 1, false, false, 1);
	if (Minfo->ID == KnownMonster::LittleFox) TalkingDataMoudle::GameEventMonitorNullPara("小狐狸战斗开始");
}

/// A pet that may not fight has no health here, and so is never struck at.
void EventFight::RefreshPet() {
	// The pet enters each fight of a series with full health, if it may fight at all; the hero's
	// health is not refreshed along with it.
	if (units.HasPet()) units.pet->Hp = PetIsCanFight() ? units.pet->MaxHp : 0;
}

Task EventFight::Rounds() {
	RoundNum = 0;
	IsFight = true;
	IsLost = false;
	before = HowHeStands();
	RefreshPet();
	stage.ShowOpponent();
	stage.ShowState();
	while (true) {
		skills.OpenRound();
		co_await stage.Wait(AfterOpening);
		// With a MaxRound of 20, rounds 1 to 20 are fought; the 21st is opened but ends before
		// anybody takes a turn, and counts as lost however little health the monster has left.
		if (++RoundNum > MaxRound) co_return End(false);

		std::vector<int> order = FightRule::FightOrder(*Minfo, PetIsCanFight());
		skills.ApplyToOrder(order);
		co_await stage.Wait(BeforeFirstTurn);
		for (int unit : order) {
			// A fallen pet only loses its turns; the fall of hero or monster is left to Settle,
			// which ends the fight.
			if (unit == EventUnit::Pet && units.IsDown(unit)) continue;
			stage.ShowState();
			if (skills.SeesNobody(unit)) {
				co_await stage.Wait(0);
				continue;
			}
			Exchange exchange;
			// The rule reports its result as text through the callback, which fills exchange; it
			// must have done so before FightAction is made from it.
			FightRule::FightProcess(unit, *Minfo, [&](const std::string &text) { exchange = Exchange::Read(text); });
			FightAction action(*this, exchange);
			co_await action.Play();
			if (action.IsReLive) {
				co_await stage.Wait(ForRevival);
				// Revivals are finished before Settle asks who is down.
				skills.FinishRevivals();
			}
			if (Settle()) co_return; // somebody else may have fallen with him
		}
	}
}

/// Whether the fight is decided. When both are down, it is won.
bool EventFight::Settle() {
	if (units.IsDown(EventUnit::Monster))
		End(true);
	else if (units.IsDown(EventUnit::Hero))
		End(false);
	else
		return false;
	return true;
}

void EventFight::End(bool isWon) {
	if (isWon && !IsOfHerd() && TimeSchedule::Me)
		TimeSchedule::Me->NeedSaveFile(); // nobody would like to beat a boss again
	isWon ? FightVictory(*this).FightWin() : FightDefeat(*this).FightFail();
	// Comes after victory or defeat is dealt with, because until then the stored health may still
	// be needed.
	PlayerData::Me->handyManSystem->HeroHp = 0; // what wounds are left now are his
	(*ended)(ThisFightType, isWon);
}
