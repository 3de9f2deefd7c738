/*
 * Declares a help dialog that can also be the target of a guide: whatever the guideID, it points
 * at the child "Ret".
 */
#pragma once

#include "game/ui/GuideTarget.h"
#include "game/ui/dialogs/Dialog.h"

/// A page of help.
class SystemHelpHintPanel : public Dialog<SystemHelpHintPanel>, public GuideTarget {
public:
	void Init(std::string title, std::string desc);
	Vec3 GetGuidePosition(int guideID) const override { return PositionOf(node->Child("Ret")); }

	void Created() override;

private:
	void OnClose();
};
