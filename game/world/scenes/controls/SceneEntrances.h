#pragma once

#include "engine/ui/Panel.h"

/// What lies in single scenes without being a widget: the torn chart in the storehouse and the manuscript in the
/// quarry.
class SceneEntrances : public Panel {
public:
	void Created() override;
	void Frame() override;

	/// Gives the chart its place, picture and name; the world map has one too.
	static void InitJigsawEntrance(Node &entrance);
	/// Gives the page that lies on the present map, at every tap, and shows what it says.
	static void OnClickManuscriptsTrans();

private:
	NodeRef jigsaw, manuscripts;
};
