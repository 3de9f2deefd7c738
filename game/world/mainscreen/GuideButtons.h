#pragma once

#include "engine/ui/Panel.h"

/// What the tutorial points at on the main screen: mostly its own buttons. Some cover a whole group of widgets, which
/// are explained together.
class GuideButtons : public Panel {
public:
	void Created() override;
	/// Those of the present step.
	void ShowGuide();
	/// Turns the arrow to where the home's map is to be dragged.
	void UpdateGuide103();
	/// Empty for a step that points nowhere here.
	NodeRef Target(int GuideID) const;
};
