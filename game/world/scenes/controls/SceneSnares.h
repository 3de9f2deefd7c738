#pragma once

#include "engine/ui/Panel.h"

struct Snares;
namespace CSV {
class instance_def;
}

/// The snares that are set in the scene, each with the time that it still takes. One that is ready shows what it has
/// caught by itself.
class SceneSnares : public Panel {
public:
	void Created() override;
	/// In every frame.
	void UpdateSnares();
	static bool HasSlots(const CSV::instance_def &scene);

private:
	Snares *In(int slot) const;
	void ShowMarker(int slot);
	void ShowSnaresUI();
	void OnClickSnares(NodeRef marker);

	const CSV::instance_def *scene = nullptr;
	NodeRef markers;
	int slots = 0;
};
