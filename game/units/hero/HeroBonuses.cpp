/*
 * Answers, for one source at a time, how much it adds to an attribute; the total is put together
 * elsewhere. Goods of the account and of this game are summed per attribute by GoodsBonus, which
 * counts again only when the list or the table has changed. Growth by level is read from the
 * columns of the hero's role. Equipment is summed afresh on ordinary maps, but comes from a cache
 * on the maps listed in Util, and that cache has to be renewed when the worn pieces change.
 */
#include "game/units/hero/HeroBonuses.h"

#include "engine/base/Texts.h"
#include "engine/scene/Clock.h"
#include "game/app/Util.h"
#include "game/home/strengthen/Curves.h"
#include "game/home/strengthen/StrengthenMoudle.h"
#include "game/items/PropModule.h"
#include "game/save/FileSaveData.h"
#include "game/save/GameEnd.h"
#include "game/save/PlayerData.h"
#include "game/shop/FileShopInfo.h"
#include "game/shop/adverts/AdvertisementInfo.h"
#include "game/units/Attributes.h"
#include "game/units/HeroInfo.h"
#include "tables/advertisement_attribute_up_drop.h"
#include "tables/role_attribute_def.h"
#include "tables/role_def.h"
#include "tables/system_mall_home_decorate_def.h"
#include "tables/system_mall_home_skin_def.h"
#include "tables/system_mall_role_headframe_def.h"
#include "tables/system_mall_role_skin_def.h"
#include "tables/system_mall_talent_def.h"

namespace {

/// How a row of goods counts that names an attribute more than once.
enum Entries { All, Last };

/// What a list of goods adds to the attributes. The sums are kept until the list or the table is another.
template<class Goods, Entries entries> class GoodsBonus {
public:
	float Of(int AttribID, const std::vector<int> &list) {
		// The whole list is compared, so a purchase or a removal is noticed without anyone having
		// to report it.
		if (counted != list || version != Goods::ms_table.Version()) Count(list);
		// The sums reach only as far as the highest attribute that was named; anything beyond has
		// no bonus.
		return AttribID >= 0 && AttribID < int(sums.size()) ? sums[AttribID] : 0;
	}

private:
	void Count(const std::vector<int> &list) {
		counted = list;
		version = Goods::ms_table.Version();
		sums.clear();
		for (int id : list)
			if (const Goods *row = Goods::Find(id)) Add(row->change_attribute_id(), row->change_attribute_value());
	}
	void Add(CSV::Ints ids, CSV::Ints values) {
		for (int i = 0; i < ids.size(); i++) {
			bool comesAgain = false;
			// Looks for the same attribute further on in the row. With ids 4, 4 and values 10, 20,
			// Last skips the first entry and gives 20, while All gives 30.
			for (int later = i + 1; later < ids.size(); later++) comesAgain |= ids[later] == ids[i];
			// Numbers outside the known attributes are dropped, because the number is used as an
			// index and sets the size of the sums.
			bool exists = ids[i] >= 0 && ids[i] <= Attributes::AllDefences;
			if (!exists || (entries == Last && comesAgain)) continue;
			// New places are filled with zero, so attributes that were jumped over add nothing.
			if (ids[i] >= int(sums.size())) sums.resize(ids[i] + 1);
			sums[ids[i]] += float(values[i]);
		}
	}

	std::vector<int> counted;
	int version = -1;        ///< of the table
	std::vector<float> sums; ///< by attribute
};

} // namespace

/// What looks of one kind add. Those of the account are taken out of this game's list, so that none counts twice.
template<class Goods, Entries entries>
static float SumOfLooks(std::vector<int> GameProperty::*account, std::vector<int> FileShopInfo::*game, int AttribID) {
	// Each kind of goods has its own pair of caches. With one for both lists, every question would
	// find the other list and count all over again.
	static Global<GoodsBonus<Goods, entries>> everywhere, here;
	const std::vector<int> &owned = FileSaveData::Me->GProperty.*account;
	std::vector<int> &ownedHere = (*PlayerData::Me->ThisFileShopInfo).*game;
	// This shortens the game's own list and not a copy, so even a mere question about an attribute
	// can change the shop data of the game.
	if (!ownedHere.empty()) std::erase_if(ownedHere, [&](int id) { return Util::ArrayContain(owned, id); });
	return everywhere->Of(AttribID, owned) + here->Of(AttribID, ownedHere);
}

float HeroBonuses::GetAchievementReward(int AttribID) {
	auto *reward = PlayerData::GetHero()->AchievementAddAttrib.Find(AsText(AttribID));
	return reward ? ToFloat(*reward) : 0;
}

float HeroBonuses::GetShopTalentEffect(int AttribID) {
	static Global<GoodsBonus<CSV::system_mall_talent_def, All>> talents;
	return talents->Of(AttribID, FileSaveData::Me->GProperty.TalentList);
}

float HeroBonuses::GetNowFileShopTalentEffect(int AttribID) {
	static Global<GoodsBonus<CSV::system_mall_talent_def, All>> talents;
	// Kept apart from the cache of the account's talents, since the two lists would keep pushing
	// each other out.
	return talents->Of(AttribID, PlayerData::Me->ThisFileShopInfo->TalentList);
}

float HeroBonuses::GetHeroSkinEffect(int AttribID) {
	return SumOfLooks<CSV::system_mall_role_skin_def, Last>(&GameProperty::SkinList, &FileShopInfo::SkinList, AttribID);
}

float HeroBonuses::GetHeroHeadFrameIEffect(int AttribID) {
	return SumOfLooks<CSV::system_mall_role_headframe_def, Last>(&GameProperty::HeadframeList,
	                                                             &FileShopInfo::HeadframeList, AttribID);
}

float HeroBonuses::GetHomeSkinIEffect(int AttribID) {
	return SumOfLooks<CSV::system_mall_home_skin_def, All>(&GameProperty::HomeSkinList, &FileShopInfo::HomeSkinList,
	                                                       AttribID);
}

float HeroBonuses::GetHomeDecorateEffect(int AttribID) {
	return SumOfLooks<CSV::system_mall_home_decorate_def, All>(&GameProperty::HomeDecorateList,
	                                                           &FileShopInfo::HomeDecorateList, AttribID);
}

/// What a level adds to an attribute.
static float Growth(int level, int AttribID, CSV::Ints ids, Curves curves) {
	// The position of the attribute in the ids also picks the curve, so ids and curves must stay
	// in the same order. Only the first match counts.
	for (int i = 0; i < ids.size(); i++)
		if (ids[i] == AttribID) return curves.FromFirst(i, level);
	return 0;
}

static const CSV::role_def *Role() { return CSV::role_def::Find(PlayerData::GetHero()->ID); }

float HeroBonuses::GetStrengthenAttrib(int AttribID) {
	// A hero whose role is not in the table gets no growth rather than an error; the next three
	// functions do the same.
	auto *role = Role();
	return role ? Growth(PlayerData::GetHero()->StrengthenLv, AttribID, role->strengthen_attribute_id(),
	                     {role->strengthen_attribute_base_value1(), role->strengthen_attribute_base_value2(),
	                      role->strengthen_attribute_base_value3()})
	            : 0;
}

float HeroBonuses::GetAdvanceAttrib(int AttribID) {
	auto *role = Role();
	// Advancement uses the same list of attributes as strengthening, with the grade values in
	// place of the base values.
	return role ? Growth(PlayerData::GetHero()->AdvancedLv, AttribID, role->strengthen_attribute_id(),
	                     {role->strengthen_attribute_grade_value1(), role->strengthen_attribute_grade_value2(),
	                      role->strengthen_attribute_grade_value3()})
	            : 0;
}

float HeroBonuses::GetHomeStrengthenAttrib(int AttribID) {
	auto *role = Role();
	// The level belongs to the home, but which attributes grow, and how fast, depends on the
	// hero's role, so the bonus can change with the hero.
	return role ? Growth(StrengthenMoudle::GetStrengthenAttrib(3, 1)->StrengthenLv, AttribID,
	                     role->home_strengthen_attribute_id(),
	                     {role->home_strengthen_attribute_base_value1(), role->home_strengthen_attribute_base_value2(),
	                      role->home_strengthen_attribute_base_value3()})
	            : 0;
}

float HeroBonuses::GetHomeAdvanceAttrib(int AttribID) {
	auto *role = Role();
	return role
	           ? Growth(StrengthenMoudle::GetStrengthenAttrib(3, 1)->AdvancedLv, AttribID,
	                    role->home_strengthen_attribute_id(),
	                    {role->home_strengthen_attribute_grade_value1(), role->home_strengthen_attribute_grade_value2(),
	                     role->home_strengthen_attribute_grade_value3()})
	           : 0;
}

float HeroBonuses::GetAdAttrib(int AttribID) {
	float sum = 0;
	for (const auto &row : CSV::advertisement_attribute_up_drop::ms_table) {
		auto reward = row.attribute_reward_1();
		// Rewards add up: after 3 adverts the rows with ids up to 3 all count. The size is checked
		// first because both the attribute and its value are read, and an attribute of 0 marks a
		// row without a reward.
		if (row.id() <= PlayerData::Me->ThisAdvertisementInfo->AttribAdTimes && reward.size() > 1 && reward[0] != 0 &&
		    reward[0] == AttribID)
			sum += float(reward[1]);
	}
	return sum;
}

float HeroBonuses::GetHeroEquipAttrib(int AttribID) {
	// On these maps the cached sums count broken pieces too, whereas the loop below leaves out any
	// piece with no durability left.
	if (Util::ArrayContain(Util::noCommonEffectModuleAdditionMapList, PlayerData::GetHero()->MoveState.MapID))
		return GetCacheHeroEquipAttribute(AttribID);
	float sum = 0;
	for (const PropInfo &piece : HeroInfo::EquipArray())
		if (piece.ID != 0 && piece.Durable > 0) sum += PropModule::GetEquipAttrib(piece.ID, AttribID);
	return sum;
}

namespace {

/// The sums of what is worn on an exploration map.
struct HeroEquipAttributes {
	// The ids by place as they were when the sums were made; a difference shows that the sums are
	// out of date.
	std::array<int, 7> worn{};
	double updateTime = 0;
	OrderedMap<int, float> sums;
};

} // namespace

static Global<HeroEquipAttributes> heroEquipAttributeCacheDic;
// Clears the cache between games, so that sums from one save are not served in the next.
static const GameEnd forgetEquipAttributes([] { *heroEquipAttributeCacheDic = {}; });

// Only ids are taken, so wear on a piece does not make the cache look old, but moving a piece to
// another place does.
static std::array<int, 7> Worn() {
	std::array<int, 7> ids;
	std::transform(HeroInfo::EquipArray().begin(), HeroInfo::EquipArray().end(), ids.begin(),
	               [](const PropInfo &piece) { return piece.ID; });
	return ids;
}

float HeroBonuses::GetCacheHeroEquipAttribute(int attributeID) {
	HeroEquipAttributes &cache = heroEquipAttributeCacheDic;
	// Counts again when there are no sums yet, when they are more than 10 seconds old, or when
	// other pieces are worn.
	if (cache.sums.empty() || Clock::Real() - cache.updateTime > 10 || cache.worn != Worn())
		UpdateCacheHeroEquipAttribute();
	float *sum = cache.sums.Find(attributeID);
	return sum ? *sum : 0;
}

void HeroBonuses::UpdateCacheHeroEquipAttribute() {
	// Elsewhere nothing reads the cache through GetHeroEquipAttrib, so callers may ask for a
	// renewal on any map at no cost.
	if (!Util::ArrayContain(Util::noCommonEffectModuleAdditionMapList, PlayerData::GetHero()->MoveState.MapID)) return;
	HeroEquipAttributes &cache = heroEquipAttributeCacheDic;
	// The pieces and the time are noted together with emptied sums, so nothing of the former gear
	// is left over.
	cache = {Worn(), Clock::Real(), {}};
	for (const auto &attribute : CSV::role_attribute_def::ms_table) {
		float sum = 0;
		for (int id : cache.worn)
			if (id != 0) sum += PropModule::GetEquipAttrib(id, attribute.id());
		// Zero sums are stored as well. Without them a hero who wears nothing would have an empty
		// cache and cause a new count at each question.
		cache.sums[attribute.id()] = sum;
	}
}
