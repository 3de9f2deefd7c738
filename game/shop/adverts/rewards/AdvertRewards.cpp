/*
 * Turns a watched advert into its reward. Grant first moves the player one step along the track of
 * adverts, then chooses by the type in AdvertisementInfo what the advert itself brings: items, a
 * repair, a guide or a help. Items go to the player through Granted, and the returned Given tells
 * the caller what to show. An empty Given means that there is nothing to show, not that nothing
 * was done.
 */
#include "game/shop/adverts/rewards/AdvertRewards.h"

#include "game/app/text/NumFormat.h"
#include "game/home/AttributeNames.h"
#include "game/home/buildings/BuildGenerate.h"
#include "game/home/buildings/BuildingWork.h"
#include "game/home/buildings/FunctionBuild.h"
#include "game/items/DropModule.h"
#include "game/items/PropType.h"
#include "game/modes/handymen/HandyManSystem.h"
#include "game/save/PlayerData.h"
#include "game/shop/adverts/AdvertisementInfo.h"
#include "game/shop/adverts/AdvertisementModule.h"
#include "game/shop/adverts/AidUses.h"
#include "game/shop/adverts/Aids.h"
#include "game/tasks/EventHappenTimes.h"
#include "game/tasks/achievements/TaskMethodPanel.h"
#include "game/ui/Toast.h"
#include "game/world/elements/MapElementModule.h"
#include "tables/advertisement_attribute_up_drop.h"
#include "tables/advertisement_drug_reward.h"
#include "tables/aid_continue_def.h"

using enum AdvertisementType;
using Given = AdvertRewards::Given;

static constexpr int AlsoReceived = 1640;     // a text
static constexpr int GiantsChallenge = 10161; // a material

static AdvertisementInfo &Info() { return AdvertisementModule::Info(); }

static Given OneItem(int type, int id, int count) {
	return {Given::Items, {std::make_shared<PropInfo>(PropInfo{.ID = id, .Type = type, .Num = count})}};
}

// Hands out the items only. The attribute and its amount pass through untouched, for display.
static Given Granted(Given given) {
	for (auto &item : given.items) DropModule::AddDropProp(item->Type, item->ID, item->Num, DropPropWay::其他);
	return given;
}

Given AdvertRewards::OfTrack(int adverts) {
	Given given{Given::Items};
	auto *row = CSV::advertisement_attribute_up_drop::Find(adverts);
	// Only a number with its own row brings anything; the others give an empty list.
	if (!row) return given;
	for (int i = 0; i < row->drop_item_type().size(); i++)
		given.items.push_back(
		    OneItem(row->drop_item_type()[i], row->drop_item_id()[i], row->drop_item_quantity()[i]).items[0]);
	// The list holds the attribute and then the amount: {4, 10} means 10 of attribute 4. A shorter
	// list leaves the attribute at 0, which means no bonus.
	if (row->attribute_reward_1().size() >= 2)
		given.attribute = row->attribute_reward_1()[0], given.amount = row->attribute_reward_1()[1];
	return given;
}

/// Every advert is a step along the track, whatever it was watched for. The panel of the track tells its own.
static void StepAlongTrack() {
	// The count goes up before the track is read: after 9 adverts, this one becomes the 10th and
	// gets row 10.
	Info().AttribAdTimes = NumFormat::Sum(Info().AttribAdTimes, 1);
	AdvertisementModule::TellTasks();
	PlayerData::Me->eventHappenTimes->LookADTimes = Info().AttribAdTimes;
	// Grant hands out this step itself for the track's own type; going on here would give its
	// items twice.
	if (Info().Type == 属性获取) return;
	Given step = AdvertRewards::OfTrack(Info().AttribAdTimes);
	if (step.attribute) Toast(Format("{0}+{1} {2}", Word(AlsoReceived), step.amount, AttributeName(step.attribute)));
	// These types return before Granted, so the step's items are not handed out, though the advert
	// has counted and its bonus was told.
	for (AdvertisementType withoutItems : {新副本精神不足, 新副本饱食不足, 新副本体力不足})
		if (Info().Type == withoutItems) return;
	// Items of type HeroAttribute are granted with the rest but get no message here.
	for (auto &item : Granted(step).items)
		if (item->Type != PropType::HeroAttribute)
			Toast(Format("{0}{1}*{2}", Word(AlsoReceived), ElementBag::NameOfGift(item->Type, item->ID), item->Num));
}

static Given GiveMedicine() {
	auto *row = CSV::advertisement_drug_reward::Get(Info().AttribID);
	if (!row) return {};
	// An attribute without a counter still gets its medicine; it is just not counted.
	if (int *taken = AdvertisementModule::DrugsTaken(Info().AttribID)) ++*taken;
	return Granted(OneItem(row->drop_item_type(), row->drop_item_id(), row->drop_item_quantity()));
}

static void ShowGuide() {
	// A task already in the list was paid for before: its guide is not opened again and the list
	// keeps one entry for each task.
	if (std::ranges::count(Info().ViewAdTaskID, Info().TaskID)) return;
	Info().ViewAdTaskID.push_back(Info().TaskID);
	if (auto guide = Open<TaskMethodPanel>()) guide->Init(Info().TaskID);
}

static Given RepairBuilding() {
	FunctionBuild *build = BuildGenerate::GetFunctionBuild(Info().BuildID);
	// The building may be gone by the time the advert ends; then there is nothing to show.
	if (!build) return {};
	BuildingWork::Restore(*build);
	return {Given::Repair};
}

static Given GiveHelp() {
	// The number of the type is the id of the row, so a new help needs a row under its enum value
	// or its advert brings only the step on the track.
	auto *row = CSV::aid_continue_def::Get(int(Info().Type));
	if (!row) return {};
	Aids::Give(Info().Type, row->aidvalue(), Aids::Way::Advert);
	// Counted only once the help was given, so a type without a row uses up none of the day's
	// limit.
	AidUses::Count(*row, AccessType::Ad);
	return {Given::Help};
}

Given AdvertRewards::Grant() {
	// This has to come first, because the track's own case below reads the count that it raises.
	StepAlongTrack();
	HandyManSystem &handymen = *PlayerData::Me->handyManSystem;
	switch (Info().Type) {
	case 属性获取: return Granted(OfTrack(Info().AttribAdTimes));
	case 属性药剂: return GiveMedicine();
	case 猫头鹰:
		AdvertisementModule::SendOwlAway(false);
		return Granted(OneItem(Info().RewardType, Info().RewardID, Info().RewardNum));
	case 任务攻略: ShowGuide(); return {};
	case 建筑修复: return RepairBuilding();
	case 帮工试炼Boss冷却加速: handymen.TrialFailTime = 0; return {};
	case 帮工巨型Boss挑战道具:
		handymen.TrialFailTime = 0;
		handymen.TodayLookBigBossAdTimes++;
		return Granted(OneItem(PropType::Material, GiantsChallenge, 1));
	// Passes 0 hours, so a wait is not shortened by the value; the effect is left to what is
	// registered for this type. It needs no row and is not counted in AidUses.
	case 火山岛葡萄种植加速: Aids::Give(Info().Type, 0, Aids::Way::Advert); return {Given::Help};
	case 无: return {};
	default: return GiveHelp();
	}
}
