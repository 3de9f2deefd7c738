/*
 * Carries out the help that the table at the end ties to each kind of advert: vigour, food or lost
 * health given back, a worn tool mended, or a new tool handed over and put on. The number each
 * function takes is an amount when it gives or mends, but an item id when it lends.
 */
#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/items/BackpackModule.h"
#include "game/items/DropModule.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/save/PlayerData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/adverts/Aids.h"
#include "game/ui/Toast.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"

using enum AdvertisementType;

// How a hero is helped out who is tired, hungry or hurt, or whose tools are worn out.

namespace {

enum { VigourName = 28, Restored = 1599, ToolMended = 1600, HealthBack = 2725 };
enum EquipType { Axe = 5, Pickaxe, Sickle };

void TellRestored(int name, int value) { Toast(Format(Word(Restored), Word(name) + " " + AsText(value))); }

void GiveVigour(int value, Aids::Way) {
	Hero::ChangeHeroVigor(value);
	TellRestored(VigourName, value);
}

void GiveFood(int value, Aids::Way) {
	Hero::ChangeHeroFood(value);
	TellRestored(Words::Food, value);
}

void GiveBackHealth(int value, Aids::Way way) {
	if (way == Aids::Way::Diamonds) TalkingDataMoudle::GameEventMonitorNullPara("恢复损失最大生命值");
	int &lost = PlayerData::GetHero()->DeadInfo.DeleteHp;
	// Gives back no more than was lost, and nothing if the loss is not above zero: an offer of 50
	// against a loss of 30 restores 30.
	int back = std::max(std::min(value, lost), 0);
	lost -= back;
	Toast(Format(Word(HealthBack), back));
}

template<EquipType type> void Mend(int value, Aids::Way) {
	// Types count from 1 and places from 0, so the axe, type 5, lies at index 4.
	PropInfo &tool = HeroInfo::EquipArray()[type - 1];
	if (!tool.ID) return;
	// Mending stops at the tool's limit, while the outer max keeps a tool that is already above
	// it: with a limit of 100, 80 plus 50 becomes 100, and 120 stays 120.
	tool.Durable = std::max(tool.Durable, std::min(tool.Durable + value, PropModule::GetEquipAbrasion(tool.ID)));
	Toast(ToolMended);
	Hero::UpdateCacheHeroEquipAttribute();
}

void AddTool(int id) {
	constexpr int FirstOutMap = 100000, LastOutMap = 110000;
	int map = PlayerData::GetHero()->MoveState.MapID;
	// Both ends of the range still count as exploration maps, where the tool goes into their own
	// backpack.
	if (map < FirstOutMap || map > LastOutMap)
		return DropModule::AddDropProp(PropType::Equipment, id, 1, DropPropWay::其他);
	if (auto tool = PropModule::CreatProp(PropType::Equipment, id, 1))
		OutMapSystem::Instance->outBackpack.DropProp_OutMap(tool);
}

template<EquipType type> void Lend(int id, Aids::Way) {
	AddTool(id);
	BackpackModule::AutomaticEquipByType(type);
}

void LendPole(int id, Aids::Way) {
	AddTool(id);
	BackpackModule::AutomaticEquipByID(id);
}

const Aids::Of helps[] = {
    {精神不足, {.give = GiveVigour}},
    {新副本精神不足, {.give = GiveVigour}},
    {饱食不足, {.give = GiveFood}},
    {新副本饱食不足, {.give = GiveFood}},
    {恢复损失最大生命值, {.give = GiveBackHealth}},
    {斧头损坏, {.give = Mend<Axe>}},
    {十字镐损坏, {.give = Mend<Pickaxe>}},
    {镰刀损害, {.give = Mend<Sickle>}},
    {补充斧头, {.give = Lend<Axe>}},
    {补充十字镐, {.give = Lend<Pickaxe>}},
    {补充镰刀, {.give = Lend<Sickle>}},
    {补充木杆, {.give = LendPole}},
};

} // namespace
