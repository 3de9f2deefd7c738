#pragma once

#include "engine/ui/Panel.h"

/// What the hero writes into his diary: the season, a thought, and how long he has lived here.
class SurvivalDiaryPanel : public Panel {
public:
	void Created() override;
	void Frame() override;

private:
	void ShowSeason();
	void ShowHero();
	Task PutPenDown();
};
