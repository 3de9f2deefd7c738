#pragma once

#include "game/fight/lineups/LineUp.h"
#include "game/fight/lineups/LineUpScreen.h"
#include "game/ui/GuideTarget.h"
#include "game/ui/dialogs/Dialog.h"

#include <optional>

/// The line-up for a layer of the campaign. Every change is kept at once. The first time it teaches the player, who
/// then gets the dog.
class NewFightSquarePanel : public Dialog<NewFightSquarePanel, LineUpScreen>, public GuideTarget {
public:
	void Init(int lv);
	/// Gives the pet that the tutorial has promised.
	void GuideEndHint();
	void OnClickFightBtn() override;

	Vec3 GetGuidePosition(int GuideID) const override;
	void Frame() override;

private:
	void Apply() override;
	void ArrangeUnits(const std::vector<Member> &pets) override;
	bool TutorialAsksFor(const Member &member, std::optional<BoardCell> cell) const override;

	int LayersID = 0;
};
