/*
 * Finds where a tutorial step points and whether its story is told first. PointInto passes the
 * step to the GuideTarget component of the panel listed for it, OwnPlace reads the position from
 * the step's table row, and IsTelling opens the plot panel.
 */
#include "game/world/guide/GuidePositions.h"

#include "game/tasks/plots/HintPlotPanel.h"
#include "game/ui/GuideTarget.h"
#include "game/ui/LoadPanel.h"
#include "tables/game_guide_def.h"

static const GuideTarget *FindTarget(const char *panel) {
	if (NodeRef open = LoadPanel::GetPanelTrans(panel))
		for (auto &component : open->Components())
			if (auto *target = dynamic_cast<GuideTarget *>(component.get())) return target;
	return nullptr;
}

Vec3 GuidePositions::PointInto(std::initializer_list<Target> targets, int GuideID, Vec3 otherwise) {
	for (const Target &target : targets) {
		// The first range holding the step decides: if its panel is closed the answer is Nowhere,
		// not the fallback.
		if (GuideID < target.first || GuideID > target.last) continue;
		const GuideTarget *screen = FindTarget(target.panel);
		return screen ? screen->GetGuidePosition(GuideID) : Nowhere;
	}
	return otherwise;
}

Vec3 GuidePositions::OwnPlace(int GuideID) {
	const auto *row = CSV::game_guide_def::Find(GuideID);
	return row ? Vec3(row->x_ratio(), row->y_ratio()) : Nowhere;
}

bool GuidePositions::IsTelling(int GuideID, bool isReady) {
	if (HintPlotPanel::Me) return true;
	const auto *row = CSV::game_guide_def::Find(GuideID);
	if (!row || row->guide_plot() == 0) return false;
	// Counts as telling, so GetStartGuidePosition keeps answering Nowhere until the story can
	// open.
	if (!isReady) return true;
	if (auto panel = Open<HintPlotPanel>()) panel->Init(row->guide_plot(), 0, HintPlotType::其他);
	return true;
}
