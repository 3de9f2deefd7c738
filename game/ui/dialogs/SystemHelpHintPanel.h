#pragma once

#include "game/ui/dialogs/Dialog.h"
#include "game/world/GuidePanel.h"

/// A page of help.
class SystemHelpHintPanel : public Dialog<SystemHelpHintPanel> {
public:
	void Init(std::string title, std::string desc);
	/// Where the tutorial points.
	Vec3 GetGuidePosition(int guideID) const { return GuidePanel::PositionOf(node->Child("Ret")); }

	void Created() override;

private:
	void OnClose();
};
