#pragma once

#include "engine/ui/Panel.h"
#include "game/home/invasion/rules/Lattice.h"

#include <map>

/// Where the monsters come from: up to three markers on the map, each with a light and a count of those that wait.
class BirthPoints : public Panel {
public:
	/// A monster whose turn has come, by its place in their list.
	struct Entry {
		int monster, point; ///< points count from 0
		bool waitsAfter;
	};
	/// Cuts the monsters into a block for each of the level's points, and gives the order in which they come.
	static std::vector<Entry> Schedule(int monsters, std::vector<int> points, int appearType);

	/// Finds those of the chosen map.
	void InitMonsterPosirion();
	/// The order of the chosen level. From now on these are counted as waiting.
	std::vector<Entry> SetMonsterBirthDic();
	/// One of them comes. Gives its cell.
	Cell Enter(const Entry &entry);

	void Frame() override;

private:
	std::vector<int> PointsInUse() const;

	Cells MPosition;
	std::map<int, int> waiting;
	int UseBirthPoint = -1;
};
