/*
 * Runs work on a herd as a coroutine, one target after another. After Prepare has set the event
 * and target, Run calls WorkOnOne until IsFight is cleared or the team is used up; WorkOnOne
 * trades strokes and ends in FightWin, FightFail or FightInterrupt. FightTimes counts down with
 * each success, while successes and DropPropInfo gather what was gained until ShowDropRecord
 * empties them. In the tutorial's find, wins are merely counted in heldBack, and
 * PayWhatWasHeldBack settles them later.
 */
#include "game/fight/encounters/gathering/EventWork.h"

#include "game/app/Words.h"
#include "game/app/media/AudioPanel.h"
#include "game/fight/encounters/rules/EventActionDesc.h"
#include "game/fight/encounters/rules/EventKind.h"
#include "game/fight/encounters/rules/EventUnit.h"
#include "game/fight/encounters/rules/FightRule.h"
#include "game/fight/encounters/rules/GearWear.h"
#include "game/fight/encounters/rules/MonsterKind.h"
#include "game/items/DropModule.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/items/costs/Costs.h"
#include "game/items/rewards/ShowRewardPanel.h"
#include "game/modes/arcane_weapons/ArcaneWeaponWarehouse.h"
#include "game/save/PlayerData.h"
#include "game/shop/adverts/AdFunctionPanel.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "game/units/Monster.h"
#include "game/units/MonsterInfo.h"
#include "game/units/hero/Mercy.h"
#include "game/world/ExplorationSchedule.h"
#include "game/world/clock/TimeSchedule.h"
#include "game/world/guide/GuidePanel.h"
#include "game/world/scenes/ScenePassModule.h"
#include "game/world/worldmap/ResourceMapMoudle.h"
#include "tables/instance_event_def.h"

#include <algorithm>

namespace {

enum WorkText : int { TakesDamage = 6, YourHealth = 14, You = 16, RockLeft = 557, ShareLeft = 608, NoTool = 626 };

constexpr float BetweenStrokes = 0.5f;

bool IsHeroDown() { return PlayerData::GetHero()->Hp <= 0; }

/// From the touch on the flotsam to the touch on what it brought.
bool IsTutorialsFind() {
	constexpr int FirstStep = 12, LastStep = 14;
	int step = PlayerData::Me->explorationSchedule->GuideID;
	return GuidePanel::Me && step >= FirstStep && step <= LastStep;
}

/// One event hides a shard of an artifact, every world day anew.
void AddDailyShard(Spoils &spoils, int eventID) {
	constexpr int EventWithShard = 12, Shard = 12010;
	if (eventID != EventWithShard) return;
	// For this event the entry holds the world day of the last shard, not a number of times.
	Counts &times = PlayerData::Me->explorationSchedule->EventHappenTimesDic;
	const int *lastDay = times.Find(AsText(eventID));
	if (lastDay && *lastDay == TimeSchedule::GetDay()) return;
	times[AsText(eventID)] = TimeSchedule::GetDay();
	spoils.Add(PropType::ArtifactShard, Shard, 1);
}

// Adds what the worn arcane weapons give for this kind of work to the event's own bonus, flat part
// to flat part and share to share.
DropBonus BonusOfWork(const CSV::instance_event_def &event) {
	constexpr int Yield = 1; // of arcane weapons
	auto &worn = *Entry::ArcaneWeaponWarehouse::Instance;
	DropBonus bonus = DropBonus::Of(&event);
	return {bonus.flat + worn.GetWearEffectValue(Yield, EventKind::Key(event), 0),
	        bonus.share + worn.GetWearEffectValue(Yield, EventKind::Key(event), 1)};
}

AdvertisementType OfferFor(int kind) {
	return kind == EventKind::Fell  ? AdvertisementType::斧头损坏
	       : kind == EventKind::Dig ? AdvertisementType::十字镐损坏
	                                : AdvertisementType::镰刀损害;
}

} // namespace

bool EventWork::Prepare(int eventID, std::shared_ptr<MonsterInfo> target) {
	// The later steps use these rows without a test, so a target without a kind must be turned
	// away here. On failure the former event and target stay in place.
	if (!CSV::instance_event_def::Get(eventID) || !target || !MonsterKind::Of(target->ID)) return false;
	NowEventID = eventID;
	Minfo = std::move(target);
	return true;
}

bool EventWork::HasTool() const {
	return Kind() == EventKind::PickUp || HeroInfo::EquipArray()[EventKind::ToolSlot(Kind())].ID != 0;
}

Task EventWork::Run(int times) {
	// MaxTimes keeps the number asked for, while FightTimes is counted down by FightWin.
	FightTimes = MaxTimes = times;
	IsFight = true;
	while (true) {
		co_await WorkOnOne();
		// Whoever cleared IsFight has already closed the run, so End must not be called a second
		// time.
		if (!IsFight) co_return;
		co_await stage.Wait(BetweenStrokes);
		if (!HasMoreInTeam()) co_return End();
	}
}

Task EventWork::WorkOnOne() {
	FightResults = Result::None;
	Minfo = Monster::CreateMonster(Minfo->ID, Minfo->ModleIndex, 1, false, false, 1);
	before = HowHeStands();
	// MaxHp is lowered as well, so that the share left starts at 100%: a target of 400 becomes 150
	// of 150. As the hero takes off at least 10 a stroke, 15 strokes are enough for it.
	if (Minfo->Hp > MostWork) Minfo->Hp = Minfo->MaxHp = MostWork;
	stage.ShowOpponent();
	stage.ShowState();

	if (Kind() == EventKind::PickUp) {
		if (MaxTimes >= 2) co_await stage.Wait(BetweenStrokes);
		stage.Tell(LineOf(EventUnit::Hero, EventActionDesc::Attack));
		co_return FightWin();
	}

	co_await stage.Wait(BetweenStrokes);
	bool hitsBack = MonsterKind::Of(*Minfo)->hitsBack;
	Standing last = before;
	// With a target that hits back the turns alternate; otherwise the hero strikes each time. In
	// the first case `last` is taken before the sting, so the check after his next stroke covers
	// the loss from both. In the second it is taken before each stroke of his own.
	for (bool isHeros = true;; isHeros = !isHeros || !hitsBack) {
		if (!isHeros || !hitsBack) last = HowHeStands();
		co_await Stroke(isHeros ? EventUnit::Hero : EventUnit::Monster);
		// Tested before the hero's health and the tool, so a stroke that uses up the target and
		// breaks the tool still counts as a success.
		if (Minfo->Hp < 1) co_return FightWin();
		if (IsHeroDown()) co_return FightFail();
		if (!HasTool()) co_return FightInterrupt(NoTool);
		// After a sting his own stroke is next, and may be the last that it takes.
		if (isHeros && IsTooMuchSince(last)) co_return FightInterrupt(Mercy::StopsInTime);
	}
}

Task EventWork::Stroke(int unit) {
	bool isHeros = unit == EventUnit::Hero;
	int other = isHeros ? EventUnit::Monster : EventUnit::Hero;
	co_await stage.Act(unit, isHeros ? FightState::OtherEventHeroAtt : FightState::OtherEventMonsterAtt, other);
	if (isHeros && AudioPanel::Me) AudioPanel::Me->SetMonsterAudio(AsText(Kind()));
	stage.Tell(LineOf(unit, EventActionDesc::Attack));
	stage.Tell(LineOf(other, EventActionDesc::BeingAttacked));
	// The blow lands before the tool wears, so the stroke on which it breaks still has its effect.
	Hit(other);

	co_await stage.Wait(BetweenStrokes);
	if (isHeros)
		co_await WearTool();
	else
		WearSmock();
	stage.ShowState();
}

void EventWork::Hit(int unit) {
	if (unit == EventUnit::Monster) {
		// The floor of LeastStroke makes sure that the target loses health with each stroke and
		// the loop comes to an end.
		Monster::ChangeMonsterHp(*Minfo, -std::max(LeastStroke, Truncate(FightRule::HeroOtherEventDamage(NowEventID))));
	} else {
		int damage = Truncate(FightRule::MonsterVsHeroDamge(*Minfo));
		stage.Tell(Format(Word(TakesDamage), Word(You), damage));
		HurtHero(damage);
	}
	// A target struck below 0 shows 0; 45 of 150 gives 30%.
	float left = Minfo->Hp > 0 ? float(Minfo->Hp) / float(Minfo->MaxHp) * 100 : 0;
	stage.Tell(InRed(Format(Word(Kind() == EventKind::Dig ? RockLeft : ShareLeft), Fixed(left, 2) + "%") + "    " +
	                 Format(Word(YourHealth), std::max(Hero::GetHeroHp(), 0))));
}

Task EventWork::WearTool() {
	if (GearWear::IsSpared()) co_return stage.ShowSpared();
	int slot = EventKind::ToolSlot(Kind());
	if (!EventKind::NeedsTool(Kind()) || GearWear::WearTool(slot)) co_return;

	stage.ShowState();
	// The offer is made just while the work has its screen; without one the run goes on and does
	// not wait. Until also ends when the offer is gone altogether.
	if (auto offer = LoadPanel::PanelIsActive("OtherEventPanel") ? Open<AdFunctionPanel>() : nullptr) {
		offer->Init(OfferFor(Kind()));
		co_await Until([offer] { return !offer || !offer->Active(); });
	}
	// Left until the offer is closed, so that the tool is still in its slot meanwhile. WorkOnOne
	// finds an emptied slot through HasTool.
	GearWear::DropIfBroken(slot);
}

void EventWork::WearSmock() {
	if (Minfo->ID != KnownMonster::Beehive || !GearWear::WearsSmock()) return;
	GearWear::IsSpared() ? stage.ShowSpared() : GearWear::WearSmock();
}

void EventWork::FightWin() {
	FightResults = Result::Success;
	// The last stroke may have broken the tool. This success then becomes the last of the run,
	// which the test for the box and the countdown below both rely on.
	if (!HasTool()) FightTimes = 1;
	Minfo->Hp = 0;
	stage.ShowFallen(EventUnit::Monster);

	bool holdsBack = IsTutorialsFind();
	if (!holdsBack) TakeFromHerd();
	if (auto box = EventKind::Box(Event()); box && Kind() != EventKind::Fight && FightTimes == 1 && !GuidePanel::Me)
		BoxDropModule::EventHappen(*box);
	CountSuccess();
	// While wins are held back, one roll serves for them all, and DropInfoList keeps the share of
	// a single win. heldBack is raised further down, so the first such win still rolls.
	if (heldBack == 0) DropInfoList = RollSpoils(); // what is held back only grows before the player's eyes
	bool isPickedUp = Kind() == EventKind::PickUp, isEmptyHanded = isPickedUp && DropInfoList.items.empty();
	if (isPickedUp && !isEmptyHanded) stage.Tell(LineOf(EventUnit::Monster, EventActionDesc::Attack)); // what he finds
	stage.Tell(InRed(LineOf(EventUnit::Hero, isEmptyHanded ? EventActionDesc::Failure : EventActionDesc::Success)));
	if (!HasTool()) stage.Tell(InRed(Word(NoTool)));
	if (holdsBack)
		heldBack++;
	else
		Pay();
	// After Pay this is the whole gain of the run so far. For held-back wins it is a copy
	// multiplied for show: 3 of an item after two wins is listed as 6, while DropInfoList stays at
	// 3.
	Spoils all = DropInfoList;
	if (holdsBack)
		for (PropInfo &item : all.items) item.Num *= heldBack;
	stage.ShowSpoils(all);

	// Comes after the payment, because End empties the summary and this success has to be in it.
	if (--FightTimes < 1 || IsHeroDown() || IsTooMuchForHim()) End();
	stage.ShowState();
	if (IsOfHerd()) ReportEvent("");
}

// Rolling leaves a mark even before anything is granted: AddDailyShard notes the day, so another
// roll on that day brings no shard.
Spoils EventWork::RollSpoils() const {
	const CSV::instance_event_def &event = *Event();
	Spoils spoils;
	if (event.drop_id() != 0) spoils.Add(DropModule::AnalysisDrop(event.drop_id(), 1, 0));
	AddDailyShard(spoils, NowEventID);
	spoils.AddFestivalGifts(NowEventID);
	spoils.AddFinds(&event);

	DropFactors factors = DropFactors::OfPresentMap().value_or(DropFactors());
	DropBonus bonus = BonusOfWork(event);
	// Fractions are cut twice, after the bonus and after the map's factor: 3.7 counts as 3, and 3
	// times 1.5 gives 4. What comes to less than 1 is struck out below.
	for (PropInfo &item : spoils.items)
		item.Num = Truncate((ResourceMapMoudle::IsRare(item) ? factors.rare : factors.normal) *
		                    float(Truncate(bonus.On(item.Num))));
	std::erase_if(spoils.items, [](const PropInfo &item) { return item.Num < 1; });
	return spoils;
}

/// From then on all that the run has brought is listed.
void EventWork::Pay() {
	DropInfoList.Grant(EventStage::ListedSpoils);
	// Reads DropInfoList, so it has to come before the list is emptied and refilled with the run's
	// total.
	AddToSummary();
	DropInfoList = {};
	DropInfoList.Add(DropPropInfo);
}

void EventWork::AddToSummary() {
	successes++;
	for (const PropInfo &item : DropInfoList.items) {
		// Stackable items are merged into one entry; the others get an entry each, as a copy of
		// their own.
		if (PropModule::PropIsStack(item.Type) == 1)
			DropModule::Merge(DropPropInfo, item);
		else
			DropPropInfo.push_back(std::make_shared<PropInfo>(item));
	}
}

void EventWork::PayWhatWasHeldBack() {
	if (heldBack == 0) return;
	// DropInfoList holds one win's share, so it is granted once per win: with two held back, two
	// of the herd are taken and the share is given twice.
	for (; heldBack > 0; heldBack--) {
		Monster::KillMonster(Minfo->ID, Minfo->ModleIndex);
		DropInfoList.Grant();
		// Once the run is over its summary has been emptied, and adding here would carry these
		// wins into that of the next run.
		if (IsFight) AddToSummary(); // the tutorial was skipped while the run goes on
	}
	ScenePassModule::EventPass(NowEventID);
	stage.ShowState();
}

void EventWork::FightFail() {
	FightResults = Result::Failure;
	stage.Tell(InRed(LineOf(EventUnit::Hero, EventActionDesc::Failure)));
	stage.Tell(InRed(Word(Words::Defeat)));
	if (MonsterKind::Of(*Minfo)->hitsBack) RecordKiller(); // hunger alone may fell him at a palm
	End();
}

/// What the run has brought so far is listed, and again with that of the next.
void EventWork::FightInterrupt(int why) {
	stage.Tell(InRed(Word(why)));
	Spoils soFar;
	soFar.Add(DropPropInfo);
	stage.ShowSpoils(soFar);
	// End is not called here, so no summary opens, and successes and DropPropInfo keep their
	// contents.
	FightTimes = 0;
	IsFight = false;
	stage.ShowState();
}

void EventWork::End() {
	IsFight = false;
	stage.ShowState();
	ShowDropRecord();
}

void EventWork::ShowDropRecord() {
	// Both counters are emptied before the tests, so nothing is carried over even when no summary
	// is shown, and a second call finds nothing to list.
	Records<PropInfo> gained = std::exchange(DropPropInfo, {});
	if (std::exchange(successes, 0) < 2 || gained.empty() || GuidePanel::Me) return;
	// The last of it may have cleared the place, whose reward is listed there already.
	if (auto summary = Open<ShowRewardPanel>()) summary->Init(Word(Words::YouReceived), gained, 0, "", {});
}
