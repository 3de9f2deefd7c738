#pragma once

#include "game/home/invasion/InvasionDialog.h"
#include "game/home/invasion/rules/InvasionSpoils.h"
#include "game/ui/GuideTarget.h"

/// Settles the run that has ended, and shows what it has brought and cost. Closing it may offer the next level.
class InvasionSettlePanel : public InvasionDialog<InvasionSettlePanel>, public GuideTarget {
public:
	void OnClose();
	Vec3 GetGuidePosition(int) const override { return PositionOf(At("Ret")); }
	Vec3 GetGiftPosition() const { return At("PushBtn")->WorldPos(); }

	void Created() override;
	void FirstFrame() override;

private:
	using Settlement = InvasionSpoils::Settlement;

	void InitOutputDesc(const Settlement::Building &building, int kills);
	void InitSpecial();
	void InitLoss(const Settlement &result);
	static void PushNoviceBenefit(int stars);
};
