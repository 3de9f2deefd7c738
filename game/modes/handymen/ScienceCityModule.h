#pragma once

#include "game/modes/handymen/ArmorModule.h"
#include "game/modes/handymen/research/AdvanceTerms.h"
#include "game/modes/handymen/research/ResearchGrowth.h"
#include "game/modes/handymen/research/ResearchProjects.h"
#include "game/modes/handymen/research/ResearchWork.h"

/// The rules of research under one name: ScienceCityModule::GetResearchGrowth, ScienceCityModule::Collect … Each part
/// has a file of its own.
class ScienceCityModule : public ResearchProjects, public ResearchGrowth, public ResearchWork, public AdvanceTerms {
public:
	/// Whether the armour suit has all its parts.
	static bool IsHaveArmor() { return ArmorModule::IsComplete(); }
};
