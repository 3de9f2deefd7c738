/*
 * Draws fish by weight from what a pool has left, and lets the pool rest when enough were caught.
 * CDStartTime is both the start of the rest and the sign that there is one.
 */
#include "game/modes/minigames/small/fishing/FishPool.h"

#include "engine/base/Random.h"
#include "game/app/text/TimeFormat.h"

namespace FishSystem {

int FishPool::HookedFinshNum(int fishID) const {
	const int *caught = fishRecord.Find(fishID);
	return caught ? *caught : 0;
}

int FishPool::HookFish() const {
	std::vector<PoolFishData> left;
	int total = 0;
	for (const PoolFishData &fish : fishPool)
		if (HookedFinshNum(fish.fishID) < fish.num) {
			left.push_back(fish);
			total += fish.probability;
		}
	// With weights 30 and 70, a roll of 45 leaves 15 after the first kind and falls below 0 at the
	// second, which is hooked. Kinds that are used up are not in the total.
	int roll = Random::Range(0, total);
	for (const PoolFishData &fish : left)
		if ((roll -= fish.probability) < 0) return fish.fishID;
	return -1;
}

bool FishPool::IsCD() {
	if (CDStartTime > 0) return true;
	int caught = 0;
	for (auto [fish, count] : fishRecord) caught += count;
	if (caught < capacity) return false;
	CDStartTime = TimeFormat::GetNowSecondsTime();
	return true;
}

void FishPool::OnUpdate() {
	// CDTime is in minutes, the clock in seconds. Reset also forgets the catches, or IsCD would
	// begin the next rest at once.
	if (CDStartTime > 0 && TimeFormat::Since(CDStartTime) > CDTime * 60) Reset();
}

void FishPool::Reset() {
	CDStartTime = 0;
	fishRecord.Clear();
}

} // namespace FishSystem
