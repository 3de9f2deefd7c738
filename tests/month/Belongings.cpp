/*
 * Takes stock of what the player owns, so that two moments can be compared and the difference
 * valued in gold. Now() gathers the scattered records into counts per type and id, operator- gives
 * the change, and Worth() and Best() put it into a sum or a short text.
 */
#include "tests/month/Belongings.h"

#include "engine/base/Texts.h"
#include "game/items/Backpack.h"
#include "game/items/BackpackModule.h"
#include "game/items/PropModule.h"
#include "game/modes/forever_equipment/ArtifactBag.h"
#include "game/modes/forever_equipment/ForeverEquipSystem.h"
#include "game/modes/handymen/HandyManSystem.h"
#include "game/modes/lost_land/LostLandInfo.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/units/Pet.h"
#include "game/units/TalismanSystem.h"

#include <algorithm>

static int WorthOf(ItemKind item, int count) {
	constexpr int GoldForDiamond = 53, OfWhatHasNoPrice = 30;
	if (item.type == PropType::Points || item.type == PropType::Token) return count;
	if (item.type == PropType::Gold) return count;
	if (item.type == PropType::Diamond) return count * GoldForDiamond;
	// Takes the better of the selling price and the diamond value, asked for a hundred pieces so
	// that cheap ones do not vanish. If a hundred are worth 2 diamonds, one is worth 106 / 100,
	// cut to 1. If they are worth 1, the result is 0, and without a selling price the 30 applies.
	int each = std::max(PropModule::GetPropSellValue(item.type, item.id),
	                    PropModule::GetEquivalenceDiamond(item.type, item.id, 100) * GoldForDiamond / 100);
	return count * (each > 0 ? each : OfWhatHasNoPrice);
}

Belongings Belongings::Now() {
	Belongings now;
	for (const auto &prop : PlayerData::GetbackpackInfo()->PropList) now.Add({prop->Type, prop->ID}, prop->Num);
	for (const auto &pet : PlayerData::GetPetHouse()) now.Add({PropType::Pet, pet->ID}, 1);
	for (const auto &piece : GameInfoData::Me->foreverEquipSystem->ForeverEquipBag)
		now.Add({PropType::ForeverEquipment, piece->ID}, piece->Num);
	for (const auto &[id, helper] : PlayerData::Me->handyManSystem->PlaceHandyman)
		now.Add({PropType::Handyman, ToInt(id)}, 1);
	for (const auto &[id, artifact] : PlayerData::Me->artifactBag->ArtifactDic)
		now.Add({PropType::Artifact, ToInt(id)}, artifact->Num);
	// The pairs hold references, so the lists are read in place and not copied.
	const std::pair<int, const Counts &> others[] = {
	    {PropType::ArtifactShard, PlayerData::Me->artifactBag->ArtifactShardsDic},
	    {PropType::TalismanShard, GameInfoData::Me->talismanSystem->talismanShardsDic},
	    {PropType::Points, PlayerData::Me->ThisLostLandInfo->ExpendsDic},
	};
	for (const auto &[type, list] : others)
		for (const auto &[id, count] : list) now.Add({type, ToInt(id)}, count);
	for (ItemKind money : {Items::Gold, Items::Diamond}) now.Add(money, BackpackModule::GetPropNum(money));
	return now;
}

void Belongings::operator+=(const Belongings &other) {
	for (auto [item, count] : other.counts) counts[item] += count;
}

Belongings Belongings::operator-(const Belongings &before) const {
	Belongings gain = *this;
	// Something owned before and gone now gets a negative count: 3 after 5 gives -2. Worth() then
	// subtracts its value.
	for (auto [item, count] : before.counts) gain.counts[item] -= count;
	return gain;
}

int Belongings::Worth() const {
	int sum = 0;
	for (auto [item, count] : counts) sum += WorthOf({item.first, item.second}, count);
	return sum;
}

std::string Belongings::Best(size_t kinds) const {
	std::vector<std::pair<int, std::string>> goods;
	for (auto [item, count] : counts)
		if (count > 0)
			goods.emplace_back(WorthOf({item.first, item.second}, count),
			                   Format("{0} {1}", PropModule::GetPropName(item.first, item.second), count));
	// Sorts by worth, highest first, and by text in reverse order where the worth is equal. Losses
	// were left out above, so without gains the text stays empty.
	std::ranges::sort(goods, std::greater());
	std::string text;
	for (size_t i = 0; i < std::min(kinds, goods.size()); i++) text += (i ? ", " : "") + goods[i].second;
	return text;
}
