#pragma once

#include "engine/base/Global.h"
#include "engine/scene/Component.h"
#include "game/home/invasion/DefenseBuild.h"
#include "game/home/invasion/rules/Lattice.h"
#include "game/units/Pet.h"

/// Which cells of the invasion's map are taken, by kind of occupant. It lives with the map's screen and is kept up to
/// date by those who move, fall or are placed. Searches on other threads get copies.
class HomeObstacles : public Component {
public:
	static Global<Ref<HomeObstacles>> Me;

	Cells HomeFixedObstacles, DefendBuildObstacles, MonsterObstacles, PetObstacles, HomeBuildObstacles;
	/// Without those through which the level lets monsters walk.
	Cells DefendBuildForMonsterObstacles, PetForMonsterObstacles;

	// From the records

	void SetHomeFixedObstacles();
	void SetDefendBuildObstacles() { DefendBuildObstacles = DefenceCells({}); }
	void SetDefendBuildForMonsterObstacles(const std::vector<int> &DeleteBuildType);
	/// Only while an invasion runs.
	void SetMonsterObstacles();
	void SetPetObstacles() { PetObstacles = GuardCells({}); }
	/// The type 0 stands for all.
	void SetPetForMonsterObstacles(const std::vector<int> &DeletePetType);
	void SetHomeBuildObstacles();
	/// All four sets of defences and pets, under the rules of the chosen level.
	void ResetObstaclse();

	// In place

	/// A new cell in column 0 or left of it is not entered.
	void ChangeMonsterObstacles(Cell oldPoint, Cell newPoint);
	void ChangePetObstacles(const Pet &pet, Cell oldPoint, Cell newPoint);
	/// It has fallen, or was taken away.
	void ChangePetObstacles(const Pet &pet);
	void ChangeDefendBuildObstacles(const DefenseBuild &build);

	/// What the routes of pets and of monsters avoid.
	Cells GetFindWayObstacles() const { return WithFixed(DefendBuildObstacles); }
	Cells GetMonsterFindWayObstacles() const { return WithFixed(DefendBuildForMonsterObstacles); }
	const Cells &GetMonsterObstacles();
	bool StopsPet(Cell cell) const;
	/// Other monsters aside.
	bool StopsMonster(Cell cell) const;

	void Created() override;

private:
	static Cells DefenceCells(const std::vector<int> &butTypes);
	static Cells GuardCells(const std::vector<int> &butTypes);
	Cells WithFixed(Cells cells) const;
};
