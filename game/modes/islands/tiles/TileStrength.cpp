/*
 * Works out the companions' damage multipliers from the faces dealt to them, the sets cleared on
 * the board and the seconds left over.
 */
#include "game/modes/islands/tiles/TileStrength.h"

#include "game/app/RandomUtil.h"
#include "game/app/Util.h"
#include "game/modes/minigames/ThreeConsumerBase.h"

#include <numeric>

namespace IslandsPlunder {

// Takes the item out, so it can't be drawn twice; the list must not be empty.
template<class T> static T Draw(std::vector<T> &from) {
	auto drawn = from.begin() + RandomUtil::Range(0, int(from.size()));
	T item = *drawn;
	from.erase(drawn);
	return item;
}

void TileStrength::InitCardColor(std::vector<int> faces) {
	CardColorDic = {};
	time = {};
	// Dealt in turn, so 12 faces fall as 3, 3, 2, 2, 2.
	for (size_t pet = 0; !faces.empty(); pet = (pet + 1) % Pets) CardColorDic[pet].push_back(Draw(faces));
}

int TileStrength::PetOf(int face) const {
	for (int pet = 0; pet < Pets; pet++)
		if (Util::ArrayContain(CardColorDic[size_t(pet)], face)) return pet;
	return -1;
}

void TileStrength::AddTime(int seconds) {
	time.fill(seconds / Pets);
	std::vector<size_t> pets(Pets);
	std::iota(pets.begin(), pets.end(), 0);
	// 13 seconds give 2 to each, and three different companions one more.
	for (int left = seconds % Pets; left > 0; left--) time[Draw(pets)]++;
}

float TileStrength::GetExpungedColorIntegration(int pet, const ThreeConsumerGames::ThreeConsumerBase &board) const {
	constexpr float ForEachSet = 0.3f;
	int sets = 0;
	for (int face : CardColorDic[size_t(pet)]) sets += board.GetExpungedNum(face);
	// Four sets and 3 seconds make 1 + 1.2 + 3 = 5.2.
	return 1 + ForEachSet * float(sets) + float(time[size_t(pet)]);
}

} // namespace IslandsPlunder
