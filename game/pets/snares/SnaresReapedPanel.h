#pragma once

#include "game/ui/dialogs/Dialog.h"

#include <memory>

struct Snares;

/// What a snare has caught. It shakes for a moment; then the pet is the player's, or it runs and can be won back in a
/// small game. An empty snare leaves a few things instead.
class SnaresReapedPanel : public Dialog<SnaresReapedPanel> {
public:
	void Init(int trap_id);

	void Created() override;

private:
	enum class View { None, Success, Failure, Animation };

	void Show(View next);
	void ShowSuccess();
	void ShowFailure();

	Task Reveal();
	Task PlayFrames();
	Task DropWord();
	Task PlayForPet();
	void Win();
	void Lose();

	/// Takes what is shown.
	void OnClose();
	void CallBoss();

	int TrapID = 0;
	std::shared_ptr<Snares> snares;
	View view = View::None;
};
