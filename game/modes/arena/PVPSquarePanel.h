#pragma once

#include "game/fight/lineups/SquareBase.h"
#include "game/ui/GuideTarget.h"
#include "game/ui/dialogs/Dialog.h"

/// The line-up with which the player fights in the arena, and against which others do. Leaving keeps it.
class PVPSquarePanel : public Dialog<PVPSquarePanel, SquareBase>, public GuideTarget {
public:
	void Init(std::function<void()> callback);
	void Created() override;
	void OnClose() override { OnClickFightBtn(); }
	Vec3 GetGuidePosition(int GuideID) const override;

protected:
	bool MayStart() const override { return true; }
};
