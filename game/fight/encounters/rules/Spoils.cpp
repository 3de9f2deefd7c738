/*
 * Gathers what a fight or a stroke of work yields, and then hands it to the player. Items come in
 * from drop texts, other lists and rolls on the drop table, and wait in one list until Grant adds
 * them to his belongings. Announce and Grant take the same count, so that items shown early are
 * not shown twice. The factors and bonuses at the end are only looked up here, not applied to the
 * list.
 */
#include "game/fight/encounters/rules/Spoils.h"

#include "engine/base/Random.h"
#include "game/app/text/NumFormat.h"
#include "game/fight/encounters/rules/EventKind.h"
#include "game/items/DropModule.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/items/SameItem.h"
#include "game/modes/arcane_weapons/ArcaneWeaponManager.h"
#include "game/modes/festivals/SpringFestivalData.h"
#include "game/modes/forever_equipment/CommonEffectModule.h"
#include "game/save/PlayerData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/cards/MonthCardManager.h"
#include "game/ui/LoadPanel.h"
#include "game/units/HeroInfo.h"
#include "game/world/worldmap/ResourceMapMoudle.h"
#include "game/world/worldmap/SystemGrowsModule.h"
#include "tables/addition_attribute_equipment_def.h"
#include "tables/drop_def.h"
#include "tables/game_para.h"
#include "tables/instance_event_def.h"

#include <algorithm>

namespace {

struct Finds {
	int drop;       ///< rolled every time
	int luckyShare; ///< row of game_para: percent of the times that one of the lucky rows is rolled too
};
constexpr Finds PlainFinds{400001, 114}, MonthCardFinds{400002, 115};
constexpr int FirstLuckyDrop = 400003, LuckyDrops = 4, LuckyTries = 11;

std::optional<PropInfo> LuckyFind(int parameter) {
	auto *percent = CSV::game_para::Get(parameter);
	// The parameter is a percentage, possibly with a fraction: 2.5 becomes 250 out of 10000.
	// Without its row there is no lucky find.
	if (!percent || Random::Range(0, 10000) >= Truncate(percent->para() * 100)) return {};
	int row = FirstLuckyDrop + Random::Range(0, LuckyDrops);
	// The row is picked once and then rolled again up to eleven times, since a single roll on it
	// may give nothing.
	for (int i = 0; i < LuckyTries; i++)
		if (auto item = Spoils::AnalyzeDropID(row)) return item;
	return {};
}

void AnnounceItem(const PropInfo &item) {
	// Gains in the hero's attributes are granted like the rest, but get no hint.
	if (item.Type != PropType::HeroAttribute) DropModule::ShowHint(item.Type, item.ID, item.Num);
}

DropFactors FactorsOf(SystemEnum system, int id) {
	return {SystemGrowsModule::SystemNormalDropPara(system, id), SystemGrowsModule::SystemRareDropPara(system, id)};
}

} // namespace

void Spoils::Add(const std::vector<std::string> &dropTexts) {
	for (const std::string &text : dropTexts)
		if (auto item = DropModule::ReadDrop(text)) items.push_back(*item);
}

void Spoils::Add(const Records<PropInfo> &more) {
	for (const auto &item : more) items.push_back(*item);
}

void Spoils::Merge(const Spoils &more) {
	for (const PropInfo &item : more.items) {
		auto isSame = [&](const PropInfo &other) {
			// Only stackable items join: 3 and 2 of the same become one entry of 5, while two
			// equal pieces that do not stack stay two entries.
			return IsSameItem(other, item) && PropModule::PropIsStack(item.Type) == 1;
		};
		if (auto same = std::ranges::find_if(items, isSame); same != items.end())
			same->Num = NumFormat::Sum(same->Num, item.Num);
		else
			items.push_back(item);
	}
}

void Spoils::AddFestivalGifts(int eventID) { Add(SpringFestival::SpringFestivalData::ExtraDrop2(eventID)); }

void Spoils::AddArcaneWeapon(int dropID, const CSV::instance_event_def *event) {
	if (!Entry::ArcaneWeaponManager::IsEnable()) return;
	Records<PropInfo> weapons = DropModule::AnalysisDrop_4(dropID, 0, 1);
	if (weapons.empty()) return;
	// Only the first weapon of the roll is taken. It is added before the lookups below, so a
	// missing event or row costs the report and not the weapon.
	items.push_back(*weapons[0]);
	auto *weapon = CSV::addition_attribute_equipment_def::Get(weapons[0]->ID);
	if (!event || !weapon) return;
	TalkingDataMoudle::GameMonitorByKeyValuePair("图腾", Format("掉落,事件类型：{0}", event->event_type_desc()),
	                                             Format("等级：{0}", weapon->grade()));
}

void Spoils::AddFinds(const CSV::instance_event_def *event) {
	const Finds &finds = MonthCardManager::Runs() ? MonthCardFinds : PlainFinds;
	if (auto item = AnalyzeDropID(finds.drop)) items.push_back(*item);
	AddArcaneWeapon(ArcaneOfWork, event);
	if (auto item = LuckyFind(finds.luckyShare)) items.push_back(*item);
}

std::optional<PropInfo> Spoils::AnalyzeDropID(int DropID) {
	auto *row = CSV::drop_def::Find(DropID);
	for (int i = 0; row && i < row->item_type().size(); i++) {
		// Each entry gets a roll of its own, and the first that hits ends the search. Two entries
		// that each cover 0 to 5000 thus come up in 50 and 25 percent of the cases, and nothing in
		// the other 25.
		int roll = Random::Range(0, 10000);
		if (roll < row->min_rand_pos()[i] || roll >= row->max_rand_pos()[i]) continue;
		// The upper bound of the roll is left out, so 1 is added to make the largest number
		// possible.
		int count = Random::Range(row->min_item_num()[i], row->max_item_num()[i] + 1);
		auto item = PropModule::CreatProp(row->item_type()[i], row->item_id()[i], count);
		return item ? std::optional(*item) : std::nullopt;
	}
	return {};
}

std::vector<std::string> Spoils::DropTexts() const {
	std::vector<std::string> texts;
	for (const PropInfo &item : items) texts.push_back(DropModule::DropText(item.Type, item.ID, item.Num));
	return texts;
}

void Spoils::Grant(size_t shown) const {
	for (size_t i = 0; const PropInfo &item : items) {
		// With 2 shown of 5 items, the first two are added silently and the last three with a
		// hint. Each call adds everything again, so grant only once.
		if (i++ >= shown) AnnounceItem(item);
		DropModule::AddDropProp(item.Type, item.ID, item.Num, DropPropWay::其他);
	}
}

void Spoils::Announce(size_t shown) const {
	for (size_t i = 0; i < std::min(shown, items.size()); i++) AnnounceItem(items[i]);
}

std::optional<DropFactors> DropFactors::OfPresentMap() {
	int map = PlayerData::GetHero()->MoveState.MapID;
	// A map that does not grow has no factors at all, which callers can tell apart from factors
	// that were looked up.
	if (!ResourceMapMoudle::Grows(map)) return {};
	return FactorsOf(SystemEnum::无序之境, map);
}

DropFactors DropFactors::OfResourceMonster(int variationID) { return FactorsOf(SystemEnum::变异笔记, variationID); }

DropBonus DropBonus::Of(const CSV::instance_event_def *event) {
	constexpr int MoreByNumber = 25, MoreByShare = 26;
	// Without an event there is no key to look up, and the bonus keeps its defaults.
	if (!event) return {};
	int key = EventKind::Key(*event);
	return {CommonEffectModule::GetAllEffectAddNum(MoreByNumber, key, 0),
	        CommonEffectModule::GetAllEffectAddNum(MoreByShare, key, 0)};
}
