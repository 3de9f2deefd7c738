#pragma once

#include "game/home/buildings/BuildingPanel.h"
#include "game/ui/dialogs/Dialog.h"

/// The home's crystal, which is as strong as the hero was at his best. Each look at it brings it up to him and gives it
/// all its life back.
class CrystalPanel : public Dialog<CrystalPanel, BuildingPanel> {
public:
	void Init(FunctionBuild *info);

	void Created() override;

private:
	Manner Ways() const override { return {.needsDurability = false, .showsRepairMark = false, .isGuarded = false}; }
	void AfterStep() override { Init(ThisBuild.get()); }
	void ShowAttributes();
};
