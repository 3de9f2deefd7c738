#pragma once

#include "game/ui/dialogs/Dialog.h"

/// Announces a fight: two blades fly in and cross. It closes by itself. What was remembered of the last invasion's
/// attributes is forgotten.
class FightAnimationPanel : public Dialog<FightAnimationPanel> {
public:
	static constexpr float Duration = 1.4f; ///< seconds

	void Created() override;
	void FirstFrame() override { Run(Play()); }

private:
	Task Play();
	/// From 0 at its beginning to 1 at its end.
	void ShowMoment(float time);
};
