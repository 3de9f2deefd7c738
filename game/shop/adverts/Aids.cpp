#include "game/shop/adverts/Aids.h"

#include "engine/base/Jobs.h"
#include "game/app/GameCDManager.h"
#include "game/app/NotYet.h"
#include "game/app/text/TimeFormat.h"
#include "game/home/invasion/DefendBuildModule.h"
#include "game/home/invasion/EggsInfo.h"
#include "game/home/invasion/HomeInvasionInfo.h"
#include "game/home/invasion/HomeInvasionModule.h"
#include "game/items/BackpackModule.h"
#include "game/items/DropModule.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/modes/handymen/HandyManSystem.h"
#include "game/modes/handymen/ScienceCity.h"
#include "game/modes/minigames/triple/ThreeConsumerData.h"
#include "game/pets/snares/SnareSlots.h"
#include "game/pets/snares/SnaresSystem.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/shop/FileShopInfo.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/adverts/AdvertisementInfo.h"
#include "game/ui/Toast.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "game/units/PetData.h"
#include "game/world/scenes/MapWidgetNature.h"
#include "tables/game_para.h"

using enum AdvertisementType;

namespace {

enum Texts {
	Vigour = 28,
	Food = 29,
	Restored = 1599,
	ToolMended = 1600,
	HoursSaved = 1601,
	PetsWell = 1729,
	DefencesMended = 1743,
	PetsFed = 2590,
	HealthBack = 2725
};
enum EquipType { Axe = 5, Pickaxe, Sickle };
constexpr int PetFoodLimit = 54; ///< a row of game_para
constexpr int FirstOutMap = 100000, LastOutMap = 110000;

AdvertisementInfo &Subject() { return *PlayerData::Me->ThisAdvertisementInfo; }

void Restore(void (*change)(double), int name, int value) {
	change(value);
	Toast(Format(Word(Restored), Word(name) + " " + AsText(value)));
}

void MendTool(EquipType type, int value) {
	PropInfo &tool = HeroInfo::EquipArray()[type - 1];
	if (!tool.ID) return;
	tool.Durable = std::min(tool.Durable + value, PropModule::GetEquipAbrasion(tool.ID));
	Toast(ToolMended);
	Hero::UpdateCacheHeroEquipAttribute();
}

void GiveTool(int id) {
	int map = PlayerData::GetHero()->MoveState.MapID;
	if (map < FirstOutMap || map > LastOutMap)
		return DropModule::AddDropProp(PropType::Equipment, id, 1, DropPropWay::其他);
	if (auto tool = PropModule::CreatProp(PropType::Equipment, id, 1))
		GameInfoData::Me->outMapSystem->outBackpack.DropProp_OutMap(tool);
}

template<class Record> double *StartIn(RecordMap<Record> &records, int key, double Record::*start) {
	auto *record = records.Find(AsText(key));
	return record && *record ? &(**record.*start) : nullptr;
}

/// When the wait began that the help shortens; null for a help that shortens none.
double *StartOfWait(AdvertisementType type) {
	PlayerData &player = *PlayerData::Me;
	MapWidgetNature *widget = Subject().widgetNature.get();
	switch (type) {
	case 陷阱加速:
		return StartIn(player.snaresSystem->PlaceSnaresDic, player.ThisFileShopInfo->SnaresID, &Snares::PlaceTime);
	case 家园试炼加速: return &player.HomeEggsInfo->StateStartTime;
	case 帮工加速:
		return StartIn(player.handyManSystem->PlaceHandyman, player.ThisFileShopInfo->HandymanID, &Handyman::placeTime);
	case 帮工试炼加速: return &player.handyManSystem->TrialFailTime;
	case 入侵时间加速: return &player.homeInvasion->InitTime;
	case 装甲修复加速: return &GameInfoData::Me->miningSystem->ArmorBadTime;
	case 科技研究加速: return &GameInfoData::Me->technologySystem->ResearchST;
	case 元件加速: return widget ? &widget->RealUseTime : nullptr;
	case 维修金字塔加速: return widget ? &widget->puzzleProgress.pyramidData.RepairStartTime : nullptr;
	default: return nullptr;
	}
}

void ShortenWait(double *start, int hours) {
	if (!start) return;
	*start -= hours * 3600.0;
	Toast(Format(Word(HoursSaved), hours));
}

std::shared_ptr<Pet> HungryPet() {
	auto lineUp = PetProjectionType(Subject().PetType);
	if (lineUp == PetProjectionType::出战) return PetData::GetFightPet();
	if (lineUp != PetProjectionType::外出布阵) return nullptr;
	auto *limit = CSV::game_para::Get(PetFoodLimit);
	if (Subject().p || !limit) return Subject().p;
	for (const auto &pet : PlayerData::GetPetHouse())
		if (pet->ProjectionDataDic->Contains(AsText(int(lineUp))) && pet->FoodValue < limit->para()) return pet;
	return nullptr;
}

void Feed(const std::shared_ptr<Pet> &pet, int value) {
	if (pet) pet->FoodValue += value;
}

void GiveBackHealth(int value) {
	int &lost = PlayerData::GetHero()->DeadInfo.DeleteHp;
	int back = std::max(std::min(value, lost), 0);
	lost -= back;
	Toast(Format(Word(HealthBack), back));
}

void HelpWithTiles(AdvertisementType type, int value, Aids::Way way) {
	constexpr int MoreRoom = 5; ///< the one tool that is not counted
	int tool = Subject().AttribID;
	if (type == 三消道具 && tool != MoreRoom) GameInfoData::Me->threeConsumerData->AddFunctionPropNum(tool, value);
	std::string what = type == 三消道具 ? "道具" : type == 三消复活 ? "复活" : "重置";
	std::string paid = way == Aids::Way::Diamonds ? "钻石购买" : "分享购买";
	std::string event = "方块战记_" + (way == Aids::Way::Advert ? what + "广告" : paid + what);
	TalkingDataMoudle::GameEventMonitorNullPara(type == 三消道具 ? Format("{0}_{1}", event, tool) : event);
}

} // namespace

static void Apply(AdvertisementType type, int value, Aids::Way way) {
	switch (type) {
	case 精神不足:
	case 新副本精神不足: return Restore(Hero::ChangeHeroVigor, Vigour, value);
	case 饱食不足:
	case 新副本饱食不足: return Restore(Hero::ChangeHeroFood, Food, value);
	case 斧头损坏: return MendTool(Axe, value);
	case 十字镐损坏: return MendTool(Pickaxe, value);
	case 镰刀损害: return MendTool(Sickle, value);
	case 补充斧头: return GiveTool(value), void(BackpackModule::AutomaticEquipByType(Axe));
	case 补充十字镐: return GiveTool(value), void(BackpackModule::AutomaticEquipByType(Pickaxe));
	case 补充镰刀: return GiveTool(value), void(BackpackModule::AutomaticEquipByType(Sickle));
	case 补充木杆: return GiveTool(value), void(BackpackModule::AutomaticEquipByID(value));
	case 修复防御设施: DefendBuildModule::RepairAllBuild(); return Toast(DefencesMended);
	case 治疗家园宠物: PetData::TreatAllPet(PlayerData::Me->homeInvasion->MapID); return Toast(PetsWell);
	case 挖掘战斗事件CD加速:
		NotYet(); // ArmorMiningModule::FailEventCDSpeedUp with MiningEventID and the value
		return Toast(Format(Word(HoursSaved), value));
	case 伙伴饱食: Feed(HungryPet(), value); return Toast(Word(PetsFed) + AsText(value));
	case 伙伴口粮不足: return Feed(Subject().p, value);
	case 三消道具:
	case 三消复活:
	case 三消重置: return HelpWithTiles(type, value, way);
	case 恢复损失最大生命值:
		if (way == Aids::Way::Diamonds) TalkingDataMoudle::GameEventMonitorNullPara("恢复损失最大生命值");
		return GiveBackHealth(value);
	default: return ShortenWait(StartOfWait(type), value);
	}
}

void Aids::Give(AdvertisementType type, int value, Way way) {
	Apply(type, value, way);
	OnMain([type] { (*given)(type); });
}

bool Aids::IsStillWaiting(AdvertisementType type) {
	const double *start = StartOfWait(type);
	auto lasts = [&](float hours) { return start && TimeFormat::GetNowSecondsTime() - *start < hours * 3600; };
	switch (type) {
	case 陷阱加速: {
		auto snare = SnareSlots::Find(Subject().SnaresID);
		return snare && !SnareSlots::IsReady(*snare);
	}
	case 家园试炼加速: return lasts(GameCDManager::GetHomeEggsCD(PlayerData::Me->HomeEggsInfo->StateID));
	case 帮工加速: return lasts(GameCDManager::GetHandyManCD());
	case 帮工试炼加速: return lasts(GameCDManager::GetHandyManTrialCD());
	case 入侵时间加速: return HomeInvasionModule::GetNextInvationTime() > 0;
	case 装甲修复加速:
	case 科技研究加速:
	case 挖掘战斗事件CD加速: return NotYet(false); // what is left of the repair, the research, the pause in the mine
	default: return false;
	}
}
