#pragma once

#include "engine/base/Geometry.h"

#include <optional>
#include <vector>

namespace HighTide {

using Points = std::vector<Vec2>;

/// Where things can be in one game.
struct HighTideData {
	Points sharkPatrolpoint{{-300, 300}, {300, 300}, {300, -300}, {-300, -300}};
	Points driftwoodPoint{{-150, 150}, {150, 150}, {150, -150}, {-150, -150}};
	Points treasureChestPoint{{-200, 200}, {200, 200}, {200, -200}, {-200, -200}};
	int sharkNum = 2, driftwoodNum = 2, treasureChestNum = 1;

	/// Somewhere to go for a shark: not near by, if there is such a point.
	Vec2 FindPatrolPoint(Vec2 from) const;
	/// So many different ones, or as many as there are.
	static Points Draw(Points points, int num);
};

struct Driftwood {
	Vec2 place;
	bool IsBroken = false;
};

struct TreasureChest {
	Vec2 place;
	std::optional<double> openStartTime{}; ///< in real time
	bool IsOpend = false;

	/// From 0 to 1.
	float Progress() const;
};

struct Bait {
	Vec2 place;
	double createTime; ///< in real time
};

struct Shark {
	Vec2 place, moveTarget;
	bool isPursuit = false, isProtectTreasure = false; ///< both after the swimmer
	std::optional<Vec2> bait{};                        ///< that has lured it
	bool isArrive = false;
	std::optional<double> dizzyUntil{}; ///< in game time
};

struct Swimmer {
	static constexpr float MaxPower = 100;
	Vec2 place;
	float power = MaxPower;
	bool isInSprint = false, isDead = false;
	Driftwood *reach = nullptr; ///< that he could climb onto
	Driftwood *raft = nullptr;  ///< on which he sits
};

/// Swimming at high tide: sharks patrol, hunt whoever is near, come for whoever opens a chest, and follow bait. It ends
/// with a bite in the water. Nobody has said yet how it could be won.
class HighTideGame {
public:
	explicit HighTideGame(const HighTideData &data);
	HighTideGame(const HighTideGame &) = delete;

	Swimmer player;
	std::vector<Driftwood> driftwoodList;
	std::vector<TreasureChest> treasureList;
	std::vector<Shark> sharkList;
	std::vector<Bait> baitList;

	/// One frame; `direction` is that of the joystick, at most 1 long.
	void Step(Vec2 direction, float seconds);
	/// While it is held, until the power is used up: then it has to be pressed again.
	void Sprint(bool isHeld);
	void Climb();
	void CreateBait(Vec2 place);

private:
	void MovePlayer(Vec2 direction, float seconds);
	bool OpenChests();
	void Guide(Shark &shark, bool isOpening);
	void MoveShark(Shark &shark, float seconds);
	void Bite(Shark &shark);
	void Patrol(Shark &shark);
	void EndBaits();

	HighTideData data;
	bool holdsSprint = false;
};

} // namespace HighTide
