#include "game/modes/festivals/SpringFestivalData.h"

#include "engine/base/Texts.h"
#include "game/app/Util.h"
#include "game/items/BackpackModule.h"
#include "game/items/PropType.h"
#include "game/save/GameInfoData.h"

#include <algorithm>

void SpringFestival::SpringFestivalData::WordToFertilizer(int pType, int pID, int pNum,
                                                          const std::function<void(int id, int num)> &callback) {
	constexpr int FirstWord = 10223, LastWord = 10236, Fertilizer = 10241;
	if (pType != PropType::Material || pID < FirstWord || pID > LastWord) return;
	const auto &pasted = GameInfoData::Me->springFestivalData.Raw()["CoupletActivateIDs"].Elements();
	bool isPasted = std::ranges::any_of(pasted, [=](const Json &word) { return word.Int() == pID - FirstWord + 1; });
	if (!isPasted && BackpackModule::GetPropNum(pType, pID) < 1) return;

	constexpr int Rare[] = {10224, 10226, 10229}, Uncommon[] = {10228, 10230, 10233, 10234};
	int worth = Util::ArrayContain(Rare, pID) ? 8 : Util::ArrayContain(Uncommon, pID) ? 3 : 1;
	callback(Fertilizer, Truncate(double(pNum) * worth));
}
