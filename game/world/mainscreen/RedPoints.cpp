/*
 * Works out the red dots in two coroutines that spread their checks over many frames. Requested
 * runs when SetRedHint asks for it and covers what the player's own actions change; Continuous is
 * started again by Frame whenever it has ended and covers the rest. The dots for awakening
 * companions are kept apart, because they also depend on whether the hero is at home, and their
 * state on the screen doubles as a record of whether he has looked.
 */
#include "game/world/mainscreen/RedPoints.h"

#include "engine/base/Texts.h"
#include "game/app/Util.h"
#include "game/app/text/TimeFormat.h"
#include "game/items/BackpackModule.h"
#include "game/items/PropType.h"
#include "game/modes/festivals/Festival.h"
#include "game/modes/festivals/FestivalModule.h"
#include "game/modes/festivals/IslandAssassin.h"
#include "game/modes/forever_equipment/ArtifactModule.h"
#include "game/modes/forever_equipment/DebrisCollectModule.h"
#include "game/modes/forever_equipment/ForeverEquipSystem.h"
#include "game/modes/handymen/HandyManModule.h"
#include "game/modes/islands/IslandsPlunder.h"
#include "game/modes/museum/Museum.h"
#include "game/net/mail/MailBoxSystem.h"
#include "game/pets/growth/PetAwakening.h"
#include "game/pets/growth/awakening/AwakenPlans.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/shop/ActivityRecord.h"
#include "game/shop/FileShopInfo.h"
#include "game/shop/cards/MonthCardManager.h"
#include "game/shop/offers/gifts/FeastsGiftPanel.h"
#include "game/shop/offers/recharge/AccumulatedRechargePanel.h"
#include "game/shop/salvage/Salvage.h"
#include "game/tasks/ActivitiesModule.h"
#include "game/tasks/EventHappenTimes.h"
#include "game/tasks/TaskbarModule.h"
#include "game/ui/Screen.h"
#include "game/world/ExplorationSchedule.h"
#include "tables/box_def.h"
#include "tables/debris_collection_attribute_def.h"
#include "tables/maintask_def.h"

#include <algorithm>
#include <utility>

using Check = bool (*)();

static bool IsToday(int day) { return day == TimeFormat::GetNowDay(); }

// What the player does

/// The first piece of equipment that lasts for ever is pointed out until its tutorial is done; and fragments that an
/// album lacks.
static bool IsBagNew() {
	if (!PlayerData::Me->explorationSchedule->IsFinishForeverEquipGuide &&
	    !GameInfoData::Me->foreverEquipSystem->ForeverEquipBag.empty())
		return true;
	auto &fragments = CSV::debris_collection_attribute_def::ms_table;
	return std::any_of(fragments.begin(), fragments.end(), [](auto &row) {
		int type = row.auxiliary_type(), id = row.auxiliary_id();
		// A fragment counts if at least one is held and its collection has not used it yet, so one
		// fitting fragment lights the dot however many others are already in place.
		return BackpackModule::GetPropNum(type, id) >= 1 &&
		       !DebrisCollectModule::PropIsUse(row.corresponding_collection_id(), type, id);
	});
}

static constexpr Check DayTasks[] = {
    [] { // opened neither today nor in this festival, or with a month card's gift
	    const EventHappenTimes &times = *PlayerData::Me->eventHappenTimes;
	    // The key carries the festival's number, such as "Into3" for festival 3. When another
	    // festival starts, its key is not in the list, and the dot returns even if the screen was
	    // already opened today.
	    std::string seen = "Into" + AsText(ActivitiesModule::GetHappenHolidy());
	    return !Util::ArrayContain(times.DayTaskInitList, seen) || !IsToday(times.DayTaskIntoDay) ||
	           (MonthCardManager::IsBuyMonthCard && MonthCardManager::IsCanGetGift());
    },
    [] { return ActivitiesModule::GetHappenHolidy() >= 1 && ActivitiesModule::IsShowExchangeRedPoint(); },
    [] { return TaskbarModule::IsShowDayOrWeekRedPoint(*GameInfoData::Me->DayTaskMessage); },
    [] { return TaskbarModule::IsShowDayOrWeekRedPoint(*GameInfoData::Me->WeekTaskMessage); },
};

static bool HasGamePass() {
	return ActivitiesModule::GetGamePassID() >= 1 &&
	       (TaskbarModule::IsHaveCodexReward() || TaskbarModule::IsHaveCodexTaskFinish());
}

void RedPoints::SetRedHint() {
	// A request during a running pass is only remembered, because the dots already passed would
	// miss the change. Frame calls this again until the pass has ended, and then one new pass
	// starts and the flag falls. Ten requests during one pass thus still cost a single further
	// pass.
	hasSetRedHintAwait = requested.Running();
	if (!hasSetRedHintAwait) requested = Run(Requested());
}

Task RedPoints::Requested() {
	co_await NextFrame();
	Dot("RightDown/Artifact/Image", ArtifactModule::IsShowMainPanlRedPoint());
	co_await NextFrame();
	Dot("RightDown/Bag/RedPoint", IsBagNew());
	bool hasDayTask = false;
	// One check a frame, up to the first that holds. The result is stored inside the condition, so
	// after the loop it is true if some check held and false if the last one failed too.
	for (Check check : DayTasks) {
		co_await NextFrame();
		if ((hasDayTask = check())) break;
	}
	co_await NextFrame();
	Dot("UpLeft/DayTask/RedPoint", hasDayTask);
	co_await NextFrame();
	Dot("UpLeft/Codex/RedPoint", HasGamePass());
	// These flags are only read here. CornerButtons::OnClickIslandsPlunder sets this one on the
	// first visit, after which the dot stays off for as long as the flag does.
	Dot("RightDown/IslandsPlunder/RedPoint", !IslandsPlunder::IslandsPlunder::Instance->isIntoIslandsPlunder);
	Dot("UpRight/IslandAssassin/RedPoint", IslandAssassin::IslandAssassin::Instance->IsShowRedHint());
	co_await NextFrame();
	// Companions come in many ways, and what their awakening takes may have gone.
	size_t before = std::exchange(pets, PlayerData::GetPetHouse().size());
	// The look is repeated if the house has grown, say from 3 to 4, or if news is still pending,
	// which may no longer hold. As the count starts at 0, the first pass looks whenever there is a
	// companion at all.
	if (pets > before || IsAwakeningNews()) CheckPetAwakenRedPointHint();
}

// What time and others do

/// Talents that the hero could learn are pointed out once a day.
static bool HasTalent() {
	return !IsToday(PlayerData::Me->explorationSchedule->LookTalentSkillDay) && TaskbarModule::IsHaveCanStudySkill();
}

/// The shop has not been opened today, or its goods of the day or the week were neither looked at nor bought.
static bool IsShopNew() {
	constexpr int Mall = 4, OfTheDay = 200, OfTheWeek = 300;
	const FileShopInfo &shop = *PlayerData::Me->ThisFileShopInfo;
	// A purchase silences the goods of the day or the week just as a look does, but the shop
	// itself must also have been opened today.
	return !IsToday(shop.LookShopDay) ||
	       (!shop.IsLookDayShop && ActivityRecord::GetTodayShopBuyTimes(Mall, OfTheDay) == 0) ||
	       (!shop.IsLookWeekShop && ActivityRecord::GetWeekShopBuyTimes(Mall, OfTheWeek) == 0);
}

static bool HasSalvage() {
	return !GameInfoData::Me->salvage->IsLookSalvage && !BackpackModule::GetSalvageCanUseDraw().empty();
}

enum FestivalPart { Challenge = 1, Tasks = 2, Wheel = 3 };
// The festival functions want the ID which the running festival gives to a part, not the part's
// own number.
static int Part(FestivalPart part) { return FestivalModule::GetHolidyActShopID(part); }

static constexpr Check Festivals[] = {
    [] { return FestivalModule::IsHaveFreeShop(0); },
    [] { return FestivalModule::IsHaveFinishTask(); },
    [] { return FestivalModule::IsHaveTaskReward(Part(Tasks)); },
    [] { return !IsToday(GameInfoData::Me->festival->ShowExHintDay) && FestivalModule::IsHaveExShop(0); },
    [] {
	    return !IsToday(GameInfoData::Me->festival->ShowDrawHintDay) &&
	           FestivalModule::IsHaveWheelDiscDraw(Part(Wheel));
    },
    [] {
	    return !IsToday(GameInfoData::Me->festival->ShowFightHintDay) &&
	           FestivalModule::IsHaveFightUnit(Part(Challenge));
    },
    [] {
	    return FestivalModule::IsHaveFightReward(Part(Challenge)) || !GameInfoData::Me->festival->IsShowFestivalHint;
    },
};

void RedPoints::Frame() {
	// While the world stands, no pass is started here; a remembered request keeps its flag and is
	// served once the world moves again.
	if (Screen::WorldStands()) return;
	if (hasSetRedHintAwait) SetRedHint();
	if (!continuous.Running()) continuous = Run(Continuous());
}

Task RedPoints::Continuous() {
	co_await NextFrame();
	FollowHero();
	co_await NextFrame();
	// Kept in a variable over the wait, so that the achievements and the talents, which share one
	// dot, are looked up in different frames.
	bool hasAchievement = TaskbarModule::IsHaveFinishTask();
	co_await NextFrame();
	Dot("RightDown/Achievement/Image", hasAchievement || HasTalent());

	constexpr int ChestsAFrame = 5;
	co_await NextFrame();
	auto &chests = CSV::box_def::ms_table;
	bool hasChest = false;
	// Five chests a frame, up to the first worth opening: with 12 chests it waits before those at
	// index 5 and 10. The size is compared again after the wait, so the index stays within the
	// table should that have become shorter meanwhile.
	for (size_t i = 0; i < chests.size() && !hasChest; i++) {
		if (i > 0 && i % ChestsAFrame == 0) co_await NextFrame();
		hasChest = i < chests.size() && HandyManModule::IsWorthOpening(chests.begin()[i]);
	}
	Dot("RightDown/Box/RedPoint", hasChest);
	co_await NextFrame();
	Dot("UpLeft/Shop/RedPoint", IsShopNew());
	co_await NextFrame();
	Dot("RightDown/Salvage/RedPoint", HasSalvage());

	bool hasFestival = false;
	for (Check check : Festivals) {
		co_await NextFrame();
		if ((hasFestival = check())) break;
	}
	co_await NextFrame();
	Dot("UpLeft/Festival/RedPoint", hasFestival);
	co_await NextFrame();
	Dot("UpLeft/AccumulatedRecharge/RedPoint", AccumulatedRechargePanel::IsShowRedPoint());
	if (At("UpLeft/MuseumSignIn")->Shown()) {
		co_await NextFrame();
		Dot("UpLeft/MuseumSignIn/RedPoint", Museum::Museum::IsShowRedPoint());
	}
	Dot("UpRight/Set/RedPoint", MailSystem::MailBoxSystem::IsShowRedPoint());
	Dot("UpRight/FeastsGift/RedPoint", FeastsGiftPanel::HasGift());
	// Reads the dot of FeastsGift as it stands on the screen, so this has to come after the line
	// that sets it. The button More thereby passes on a dot that nobody could see while its owner
	// is folded away.
	Dot("UpRight/More/RedPoint", HidesPoint("UpRight/TotemExchange") || HidesPoint("UpRight/FeastsGift"));
}

bool RedPoints::HidesPoint(const std::string &button) {
	// Shown asks for the button's own state, Visible whether it can really be seen; a button that
	// is on but not visible is folded away with its group.
	return At(button)->Shown() && At(button + "/RedPoint")->Shown() && !At(button)->Visible();
}

// Dots of their own

void RedPoints::CheckPetAwakenRedPointHint() {
	// The finding is kept even when the hero is away, while the dots light only at home. The flag
	// in the player's data is only raised here, never lowered; CornerButtons::OnClickAwaken hands
	// it to the awakening screen.
	isHome = AwakenPlans::HeroIsHome();
	isNewsForHome = PetAwakening::IsPetAwaken();
	if (isNewsForHome) PlayerData::Me->isHaveAbleAwakenPet = true;
	Dot("RightDown/Pet/Image", isHome && isNewsForHome);
	Dot("RightDown/List2/Awaken/Image", isHome && isNewsForHome);
}

/// At home the dot goes once he has looked.
bool RedPoints::IsAwakeningNews() { return isHome ? At("RightDown/Pet/Image")->Shown() : isNewsForHome; }

/// Companions awaken at home only, so nothing is pointed out before he is there.
void RedPoints::FollowHero() {
	if (isHome == AwakenPlans::HeroIsHome()) return;
	// Must be read before isHome flips, since it decides where the answer comes from. On leaving
	// home, a dot still lit is carried along as news; a dot already looked at is not. On coming
	// home, the stored news is looked up afresh, and the dots light if it still holds.
	isNewsForHome = IsAwakeningNews();
	isHome = !isHome;
	if (isNewsForHome) CheckPetAwakenRedPointHint();
}

static bool HasTask() {
	using enum MainTaskInfo::State;
	const MainTaskInfo &task = *PlayerData::Me->mainTaskInfo;
	if (!PlayerData::Me->explorationSchedule->IsLookMainTask && task.TaskState != NoneLeft) return true;
	if (TaskbarModule::HasSideNews()) return true;
	auto *row = task.Row();
	if (!row) return false;
	// A waiting task gets a dot only if neither a plot trigger nor an object is set for it and it
	// is not a story.
	if (task.TaskState == Waits) return row->plot_trigger() == 0 && row->obj_id() == 0 && !task.IsStory();
	// A finished task keeps its dot until its state changes, whereas a running one loses it once
	// it has been looked at.
	return task.TaskState == Done || (task.TaskState == Runs && !task.IsLookNoFinishTask);
}

void RedPoints::UpdateTaskRedPoint() { Dot("RightDown/Task/Image", HasTask()); }
