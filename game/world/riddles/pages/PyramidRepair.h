#pragma once

#include "game/items/costs/Costs.h"

#include <optional>

struct PyramidData;
namespace CSV {
class pyramid_def;
class repair_the_pyramid;
} // namespace CSV

/// The rules of a pyramid that is mended point by point. Each point takes materials and real time, which also passes
/// while the game is closed.
class PyramidRepair {
public:
	/// Takes up the record, anew when it is that of another pyramid. Nothing when a row is missing.
	static std::optional<PyramidRepair> Of(int id, PyramidData &data);

	enum class State { Locked, Buildable, Running, Repaired };
	State StateOf(int pointID) const;
	bool IsComplete() const;
	const CSV::pyramid_def &Row() const { return *row; }

	Costs Materials() const;
	/// Hurts the hero if this is no weather for the present point, and gives the warning for him; else nothing.
	std::optional<std::string> Punish() const;
	/// Takes the materials and begins; or, when they are missing, does neither.
	void Start();
	/// Real seconds that the running repair still takes; below 0 when it is over.
	double SecondsLeft() const;
	/// Gives the reward of the present point, and goes on to the next.
	void FinishPoint();

private:
	PyramidRepair(const CSV::pyramid_def &row, PyramidData &data) : row(&row), data(&data) {}
	const CSV::repair_the_pyramid &Point() const;

	const CSV::pyramid_def *row;
	PyramidData *data;
};
