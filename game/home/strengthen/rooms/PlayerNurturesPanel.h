#pragma once

#include "game/home/strengthen/rooms/StrengthenRoom.h"
#include "game/ui/dialogs/Dialog.h"

namespace CSV {
class skill_card_def;
}

/// Strengthens the hero, and teaches him the skill cards of his role as his grade allows.
class PlayerNurturesPanel : public Dialog<PlayerNurturesPanel, StrengthenRoom> {
public:
	void Created() override;

private:
	Manner Ways() const override;
	std::optional<Strengthening> Subject() const override { return Strengthening::Of(Strengthening::OfHero); }
	void Redraw() override;
	const CSV::skill_card_def *Card() const;
	void Turn(int by);
	void InitLeft();
	void OnClickUnLockSkill();
	void OnClickTraitRaiseBtn();

	int CardIndex = 0; ///< among the role's cards
};
