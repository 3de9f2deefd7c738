#pragma once

#include "game/items/PropInfo.h"
#include "game/save/Records.h"

struct BossOfWorld;
struct Pet;

namespace CSV {
class Boss_of_World;
class Boss_of_World_def;
} // namespace CSV

/// The rules of the world boss. The game service decides which boss it is, how many fights are left and what the points
/// are worth.
class BossOfWorldModule {
public:
	static BossOfWorld &Record();
	/// The mode's settings, and the present boss. Null without such a row.
	static const CSV::Boss_of_World_def *Settings();
	static const CSV::Boss_of_World *Boss();

	/// It rests from Sunday evening until early on Monday, while the points are settled.
	static bool BossOfWorldIsOpen();
	static constexpr int Sleeps = 1329; ///< the text that says so
	/// Whether the service has told today how many fights are left.
	static bool AreTriesKnown();
	/// Once a day, how much health it has left is rolled anew. Fights do not change that.
	static void UpdateBossHp();
	/// Another match brings its own boss; that of a running one stays.
	static void UpdateBossOfWorld(int matchID, int BossID);

	/// What a fight is worth: the attributes against which this boss is weak.
	struct Points {
		float hero = 0, pet = 0;
		int All() const;
	};
	static Points CountPoints(const std::shared_ptr<Pet> &pet);

	/// The service has counted a fight and paid so many coins: takes the try, and gives what every fight brings.
	static Records<PropInfo> TakeFight(int coins);
};
