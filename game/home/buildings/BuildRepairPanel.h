#pragma once

#include "game/ui/dialogs/Dialog.h"

#include <memory>

class Costs;
struct FunctionBuild;

/// Tells how worn a building is, and repairs it: for materials, behind a bar, or for an advert. The crystal is only
/// shown.
class BuildRepairPanel : public Dialog<BuildRepairPanel> {
public:
	void Init(FunctionBuild *build);
	/// Materials have been spent here.
	Signal<> repaired;

	void Created() override;

private:
	bool TakesMaterials() const;
	void ShowWear();
	void ShowMaterials();
	void ShowButtons(bool isIdle);
	bool IsCrystal() const;
	void OnClickRepair();
	void OnClickMaterial();
	void OnClickViewAds();
	Task Work(int seconds);

	std::shared_ptr<FunctionBuild> RepairBuild;
	TaskRef work;
};
