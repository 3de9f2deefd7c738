#pragma once

#include "engine/base/Shared.h"
#include "game/modes/minigames/TurntableSpins.h"
#include "game/save/Records.h"

#include <optional>

struct PropInfo;
struct Snares;

/// What comes of a snare that has waited its time. Each step is noted in the snare, so that a result which was left
/// unfinished goes on where it was, and nothing is drawn twice.
class SnareResults {
public:
	enum class Stage { Gone, Empty, Caught, Boss };
	/// The game that is played for a pet which escapes.
	struct MiniGame {
		enum Type { RandomMaze = 1, Turntable, Tiles, Jigsaw, Sudoku, WaterPipes };
		int type = 0, para1 = 0, para2 = 0;
		int winningSpin = 0; ///< of a turntable
		Shared<TurntableSpins> spins;
	};

	/// Draws what is still to be drawn, and notes the slot as the one being handled. A snare that makes no sense is
	/// removed.
	static Stage Begin(int trapID);
	/// Whether the player may play for a pet that escapes, as he may from his second result on.
	static bool GetsSecondChance();
	/// A wheel goes on where it was. A game of skill that was cut short can be begun once more, and again after more
	/// time was paid for.
	static bool HasTryLeft(const Snares &snares);
	/// The same game each time.
	static std::optional<MiniGame> DrawMiniGame(Snares &snares);
	/// The time of a game of skill has begun to run, or goes on since more was paid for.
	static void CountTry(Snares &snares, bool isPaidFor);
	/// That game was won: the pet stays.
	static void WinBack(Snares &snares);

	/// Gives the player the pet. True when its boss comes then, and the snare stays until that is over.
	static bool KeepPet(int trapID);
	/// Gives him what an empty snare has.
	static void TakeFailDrops(int trapID);
	/// After a lost game or fight he may have that for an advert.
	static void OfferFailDrops(const Snares &snares);
	/// Frees the slot, and counts the result.
	static void Finish(int trapID);
	/// Frees the slot that is being handled, after its boss was fought or turned down.
	static void DismissBoss();
};
