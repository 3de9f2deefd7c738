/*
 * Reads the progress of the watchtower's cleaning every frame, so an open dialog turns from the
 * percentage to the result by itself and then offers its button.
 */
#include "game/home/invasion/care/CleanTowerPanel.h"

#include "game/app/Words.h"
#include "game/world/WorldRecords.h"

COMPONENT_NAME(CleanTowerPanel)

void CleanTowerPanel::Created() {
	InvasionDialog::Created();
	OnClick("Button", &CleanTowerPanel::OnClose);
}

void CleanTowerPanel::Frame() {
	constexpr int ProgressIs = 384, NotClean = 1753, Clean = 1754, WhatItBrought = 1755;
	const auto &progress = WorldRecords::Progress();
	At("Button")->Show(progress.IsCleanTower);
	SetText("PropNum", progress.IsCleanTower ? Word(Clean) + "\n" + Word(WhatItBrought) : Word(NotClean));
	// Two decimals while cleaning, blank afterwards.
	SetText("Progress",
	        progress.IsCleanTower ? "" : Word(ProgressIs) + Fixed(ToFloat(progress.CleanTowerPara), 2) + "%");
}
