#pragma once

#include "engine/ui/Panel.h"
#include "game/modes/minigames/small/tide/HighTide.h"

#include <memory>

class Rocker;

namespace HighTide {

/// Shows a game at high tide. One joystick steers, the other throws bait; a button is held for a sprint. Opened by its
/// name only.
class HighTidePanel : public Panel {
public:
	void Init(const HighTideData &data);

	void Created() override;
	void FirstFrame() override;
	void Frame() override;

	HighTideGame *Game() const { return game.get(); }

private:
	void BaitThrow();
	void ShowPlayer();
	void ShowUnits();

	std::unique_ptr<HighTideGame> game;
	Ref<Rocker> rock, throwBait;
};

} // namespace HighTide
