#pragma once

#include "game/pets/growth/levelup/PetLevelUp.h"
#include "game/ui/dialogs/Dialog.h"

#include <memory>

/// Raises a pet's level: by one, by as many as the materials pay for, or by one for diamonds. While materials are short
/// it offers packs that hold some.
class BuddyCabinStrengthenPanel : public Dialog<BuddyCabinStrengthenPanel> {
public:
	void Init(std::shared_ptr<Pet> p);
	/// Where the pop-up of the packs goes when it is closed.
	Vec3 GetGiftPosition() const;

	void Created() override;
	void FirstFrame() override;

private:
	void Refresh(bool isOpening = false);
	void InitStrengtherAttrib();
	bool ShowWays();
	void InitMaterial(bool isOpening);
	void HasLevelled();
	void Report(const char *what) const;

	void OnClickLvUpBtn();
	void OnClickLvMax();
	void OnClickConfirmMaxLv();
	void OnClickCloseLvMax();

	void OfferDiamondsInstead();
	void ShowDiamonds();
	void OnClickDirectLv();
	void OnClickDirectLvTrue();
	void HasBoughtLevel();
	void CloseDirectLv();

	void OfferPacks();
	void InitPushGiftByProbability(int chance);
	void OnClickGoToAwaken();
	void OnClose();

	std::shared_ptr<Pet> pet;
	LevelPlan plan; ///< that an open dialog asks about
};
