#pragma once

#include "engine/ui/Panel.h"

/// What lies in single scenes without being a widget: the torn chart in the storehouse, the manuscript in the quarry,
/// and pages that a layout puts there.
class SceneEntrances : public Panel {
public:
	void Created() override;
	void Frame() override;

	/// Gives the chart its place, picture and name; the world map has one too.
	static void InitJigsawEntrance(Node &entrance);

private:
	static void OnClickManuscriptsTrans();
	void OnClickDebris(NodeRef page);

	NodeRef jigsaw, manuscripts;
};
