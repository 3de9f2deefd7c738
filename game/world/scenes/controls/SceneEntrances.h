#pragma once

#include "engine/ui/Panel.h"

/// What lies in single scenes without being a widget: the torn chart in the storehouse and the manuscript in the
/// quarry. The volcano has a manuscript, too.
class SceneEntrances : public Panel {
public:
	void Created() override;
	void Frame() override;

	/// Gives the chart its place, picture and name; the world map has one too.
	static void InitJigsawEntrance(Node &entrance);
	/// The page of the present map lies there until the player has it.
	static bool HasManuscript();
	/// Gives it, and shows what it says.
	static void OnClickManuscriptsTrans();

private:
	NodeRef jigsaw, manuscripts;
};
