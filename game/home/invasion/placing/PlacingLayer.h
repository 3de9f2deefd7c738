#pragma once

#include "engine/ui/Panel.h"
#include "game/home/invasion/placing/Arranging.h"
#include "game/home/invasion/rules/Lattice.h"
#include "game/units/Pet.h"

struct DefenseBuild;

/// The two modes in which the player arranges his defence on the map: placing, and taking back. The world's clock
/// stands still in both. It lies on the map's picture.
class PlacingLayer : public Panel {
public:
	enum Mode { None, Placing, Recovering };
	/// Where the tutorial has its tower built.
	static constexpr Cell TutorialCell{23, 21};

	Mode Now() const { return mode; }
	const Arranging &Pending() const { return pending; }
	const Arranging::Piece &Chosen() const { return chosen; }

	/// Gates, towers and pets are dragged to their place; everything else is put where the map is tapped.
	void OpenOperationModel(Arranging::Piece piece);
	bool UsesModel() const;
	bool CanTakeBack() const;
	void OpenRecoveryModel();
	void TruePlace();
	void CancelPlace();
	/// Puts away what the player has in hand. False when that is nothing.
	bool DropModel();
	void OnClickHomeMap();

	/// In the mode for that: the first of each kind is asked about.
	void RecoveryBuild(const std::shared_ptr<DefenseBuild> &build);
	void RecoveryBuild(const std::shared_ptr<Pet> &pet);
	/// Colours the units by what the mode can do with them.
	void ShowTints() const;

	void Created() override;
	void Frame() override;
	void Hidden() override;

private:
	void SetMode(Mode next);
	void ShowModel(bool isShown);
	void SetModelRangeHint(Cell cell);
	void KeepButtonsInSight();
	void ShowChosen(Node &item) const;
	void PlaceProp();

	Mode mode = None;
	Arranging pending;
	Arranging::Piece chosen;
	NodeRef model, modelButtons, newItems;
	bool IsShowRecoveryAllPet = false, IsShowRecoveryAllBuild = false;
};
