/*
 * Keeps the records about adverts in AdvertisementInfo: the visiting owl, the medicines taken
 * today and the reward for chapter 2. The owl alternates between two states: UpdateOwl brings it
 * with a fresh bag when its wait has run out, and SendOwlAway hides it and starts the next wait.
 * HandOutReward passes a watched advert to AdvertisementHintPanel and reports it only if the panel
 * accepted it. The state lives in the player's data, so PlayerData must be there before any of
 * this is called.
 */
#include "game/shop/adverts/AdvertisementModule.h"

#include "engine/base/Random.h"
#include "game/app/Log.h"
#include "game/app/text/TimeFormat.h"
#include "game/save/PlayerData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/adverts/AdvertisementHintPanel.h"
#include "game/shop/adverts/AdvertisementInfo.h"
#include "game/tasks/TaskbarModule.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "tables/advertisement_attribute_up_def.h"
#include "tables/advertisement_owl_def.h"
#include "tables/advertisement_owl_drop.h"

static constexpr int OnlyRow = 1;

AdvertisementInfo &AdvertisementModule::Info() { return *PlayerData::Me->ThisAdvertisementInfo; }

// The owl

float AdvertisementModule::GetOwlUpdateTime() {
	constexpr float Sulking = 300;
	if (Info().OwlIsDrive) return Sulking;
	auto *owl = CSV::advertisement_owl_def::Get(OnlyRow);
	// The table counts in hours: 4 gives 14400 seconds. Without the row there is no wait.
	return owl ? float(owl->display_time()) * 3600 : 0;
}

// Below 0 once the wait is over. An owl driven away 120 seconds ago has 180 left.
double AdvertisementModule::GetResidualsTime() { return GetOwlUpdateTime() - TimeFormat::Since(Info().OwlStartTime); }

/// 0 when the roll falls between the table's ranges.
static int RollKind(const CSV::advertisement_owl_def &owl) {
	// Ranges include their lower end and not their upper one, and kinds count from 1. With 0 to
	// 5000 and 5000 to 10000, a roll of 5000 is kind 2.
	int roll = Random::Range(0, 10000);
	for (int i = 0; i < owl.type_min_rand_pos().size(); i++)
		if (roll >= owl.type_min_rand_pos()[i] && roll < owl.type_max_rand_pos()[i]) return i + 1;
	return 0;
}

static std::vector<int> PackOwlsBag(const CSV::advertisement_owl_def &owl) {
	std::vector<int> bag;
	// The three kinds are rolled independently and may repeat, but a gift already in the bag is
	// not drawn again. A kind with nothing left is logged, and the bag holds one gift fewer.
	for (int kind : {RollKind(owl), RollKind(owl), RollKind(owl)}) {
		std::vector<int> left;
		for (auto &gift : CSV::advertisement_owl_drop::ms_table)
			if (gift.type() == kind && !std::ranges::count(bag, gift.id())) left.push_back(gift.id());
		if (left.empty())
			Log::Error("the owl has too few gifts of kind {0}", kind);
		else
			bag.push_back(left[Random::Range(0, int(left.size()))]);
	}
	return bag;
}

void AdvertisementModule::UpdateOwl() {
	auto *owl = CSV::advertisement_owl_def::Find(OnlyRow);
	if (!owl || Info().IsShowOwl || GetResidualsTime() >= 0) return;
	// Cleared only after the wait was measured, since it decides between 300 seconds and the
	// table's time. The next wait is a full one unless the owl is driven away again.
	Info().OwlIsDrive = false;
	Info().IsShowOwl = true;
	Info().OwlBagList = PackOwlsBag(*owl);
}

bool AdvertisementModule::CanDriveOwl() {
	int today = TimeFormat::GetNowDay();
	// Stores today and compares the day that stood there before, so the first call on another day
	// resets the count.
	if (std::exchange(Info().ToDriveDay, today) != today) Info().ToDriveTimes = 0;
	return Info().ToDriveTimes < MostDrives;
}

void AdvertisementModule::SendOwlAway(bool isDriven) {
	if (isDriven) {
		// Once today's drives are used up the owl stays and nothing changes. An owl that leaves
		// undriven costs no drive.
		if (!CanDriveOwl()) return;
		Info().ToDriveTimes++;
		Info().OwlIsDrive = true;
	}
	Info().IsShowOwl = false;
	Info().OwlStartTime = TimeFormat::GetBeijingTimeTotalSeconds();
}

// Medicines

void AdvertisementModule::UpdateGetDrugNum() {
	int today = TimeFormat::GetNowBeijingDayTime();
	// On the same day the counts stand; otherwise all three start again from 0.
	if (TimeFormat::DaysSince(Info().UpdateDrugNumDay, today) == 0) return;
	Info().GetHpDrugNum = Info().GetSpiritDrugNum = Info().GetFoodDrugNum = 0;
	Info().UpdateDrugNumDay = today;
}

int *AdvertisementModule::DrugsTaken(int AttribID) {
	int *counts[] = {&Info().GetHpDrugNum, &Info().GetSpiritDrugNum, &Info().GetFoodDrugNum};
	// Attributes 1 to 3 stand for life, spirit and food. Others give null, which the caller must
	// check. The pointer leads into the saved counts, so writing through it changes them; call
	// UpdateGetDrugNum first to have today's.
	return AttribID >= 1 && AttribID <= 3 ? counts[AttribID - 1] : nullptr;
}

// Rewards

void AdvertisementModule::HandOutChapter2AttribReward() {
	constexpr int Chapter = 2;
	if (Info().AttribAdTimes < TrackLength || PlayerData::GetHero()->NowOpenChapterID != Chapter ||
	    Info().FinishChapterAD >= Chapter)
		return;
	auto *row = CSV::advertisement_attribute_up_def::Get(OnlyRow);
	if (!row) return;
	// Marked before the attributes change, so the reward is given once. A missing row returns
	// above this, which leaves the reward open.
	Info().FinishChapterAD = Chapter;
	// Type and quantity are two columns read side by side, so entry i of one belongs to entry i of
	// the other.
	for (int i = 0; i < row->attribute_reward_2_type().size(); i++)
		Hero::ChangeAttrib(row->attribute_reward_2_type()[i], float(row->attribute_reward_2_quantity()[i]));
}

void AdvertisementModule::HandOutReward() {
	if (AdvertisementHintPanel::Me && AdvertisementHintPanel::Me->InitRewardHintUI()) Report("广告完成");
}

void AdvertisementModule::TellTasks() {
	constexpr int AdvertWatched = 207;
	TaskbarModule::UpdateTaskbarState_Type202_232(AdvertWatched);
}

void AdvertisementModule::Report(std::string_view event) {
	// As the only parameter, the name is what the event's Label returns.
	TalkingDataMoudle::GameMonitorByKeyValuePair(event, "类型", NameOf(Info().Type));
}

std::string_view AdvertisementModule::NameOf(AdvertisementType type) {
	// In the order of the enumeration: from 1 on, and from 100 on.
	static constexpr std::string_view Helps[] = {
	    "精神不足",           "饱食不足",       "斧头损坏",       "十字镐损坏",     "镰刀损害",
	    "陷阱加速",           "家园试炼加速",   "帮工加速",       "帮工试炼加速",   "修复防御设施",
	    "治疗家园宠物",       "入侵时间加速",   "装甲修复加速",   "科技研究加速",   "挖掘战斗事件CD加速",
	    "派遣资源快速领取",   "元件加速",       "伙伴饱食",       "补充斧头",       "补充十字镐",
	    "补充镰刀",           "解迷证据块提示", "伙伴口粮不足",   "三消道具",       "三消复活",
	    "三消重置",           "维修金字塔加速", "新副本精神不足", "新副本饱食不足", "新副本体力不足",
	    "恢复损失最大生命值", "每日商店刷新",   "每周商店刷新",   "补充木杆",       "找不同提示",
	    "小游戏时间延长",     "小游戏轮盘",     "每日任务双倍",   "每周任务双倍",   "博物馆产出加速"};
	static constexpr std::string_view Features[] = {"属性获取",
	                                                "属性药剂",
	                                                "猫头鹰",
	                                                "任务攻略",
	                                                "建筑修复",
	                                                "帮工试炼Boss冷却加速",
	                                                "帮工巨型Boss挑战道具",
	                                                "火山岛葡萄种植加速",
	                                                "无"};
	// Both subtractions are unsigned, so a type below the start of a list wraps to a huge index
	// and fails the size check. Type 3 gives Helps[2]; type 102 misses the first list and gives
	// Features[2]; 0 and 41 give an empty name. The lists must keep the order of the enumeration,
	// as a name put in between would shift all that follow.
	size_t help = size_t(type) - 1, feature = size_t(type) - size_t(AdvertisementType::属性获取);
	return help < std::size(Helps) ? Helps[help] : feature < std::size(Features) ? Features[feature] : "";
}
