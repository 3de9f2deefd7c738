#pragma once

#include "engine/ui/Panel.h"
#include "game/tasks/pass/GamePass.h"

class Scroll;

/// The levels of the pass side by side with what they bring, and beside them the next one of special value.
class LevelStrip : public Panel {
public:
	/// Shows them as they are now, and goes to the player's level.
	void Init(GamePass::Place place);

	void Created() override;
	void Frame() override { SetGoBackShow(); }

private:
	void ShowLevel(const NodeRef &entry, int level) const;
	void ScrollChange();
	Task GoBackOnceLaidOut();
	void OnClickGoBack();
	void SetGoBackShow();

	Ref<Scroll> strip;
	GamePass::Place place = GamePass::OnTab;
	int topLevel = 1;
};
