#pragma once

#include "game/fight/engine/records/NewFightTypeUnitInfo.h"
#include "game/fight/lineups/LineUp.h"
#include "game/fight/lineups/LineUpScreen.h"
#include "game/pets/lineups/PetProjectionType.h"
#include "game/units/Pet.h"

#include <functional>

/// Base of the line-up screens of the modes. It edits a copy of the line-up under one key, which only Commit keeps, so
/// leaving the screen changes nothing. A mode sets what differs, calls Begin, and replaces the hooks that it needs:
///
///     void CrackSquarePanel::Init(int level) {
///         projectionType = PetProjectionType::裂缝;
///         lineUp.PetLimitNum = 5;
///         InitFightData();
///     }
class SquareBase : public LineUpScreen {
public:
	/// Called when the fight button has begun the upload.
	std::function<void()> SquareCallback;
	/// Only these species take part; all without any.
	void InitAstrictPetID(std::vector<int> petids) { AstrictPetID = std::move(petids); }
	/// As it is, it keeps the line-up and leaves it with the game service for other players to fight.
	void OnClickFightBtn() override;

	void Created() override;

protected:
	PetProjectionType projectionType = PetProjectionType::PVP挑战;
	bool isFullHP = false;
	bool IsNeedLoadlineup = true; ///< else the pets begin off the board

	/// Loads the line-up, builds the enemy's side and shows both.
	void InitFightData();
	/// Builds the enemy's side; there need be none. After building it again, ShowEnemy draws it.
	virtual void InitMonsterUnit() {}
	/// Puts the hero where he was last, or at his start.
	virtual void LoadHero();
	/// The line-up as it stands becomes the saved one.
	void Commit();

	void Apply() override;
	bool IsListed(const Pet &pet) const override;
	void ArrangeUnits(const std::vector<Member> &pets) override;
	std::string NameSuffix(const Member &member, FightUnit *unit) const override;
	std::optional<double> HealthLeft(const Member &member) const override;
	int RulesText() const override;

private:
	bool IsChanged() const;

	std::vector<int> AstrictPetID;
};
