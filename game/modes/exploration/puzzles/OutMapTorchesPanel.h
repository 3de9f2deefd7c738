#pragma once

#include "game/ui/dialogs/Dialog.h"
#include "game/world/riddles/collection/TorchStones.h"

namespace NewMap_2 {

/// The five stones of an exploration map. They stay locked until the hero has a torch with him, which he keeps.
class OutMapTorchesPanel : public Dialog<OutMapTorchesPanel, Puzzle::TorchStones> {
public:
	using Callback = std::function<void()>;
	/// The second runs when the player leaves, whatever came of it.
	void Init(Callback finishCallback, Callback onCloseCallback);

	void Created() override;

private:
	const Sprite *Look(int stone, bool isLit) const override;
	bool GoesOut() const override { return true; }
	void OnClickStart();
	void Failed() override;
	void Finish() override;
	void OnClickUnlock();
	void OnClickRet();
	/// Only that one of "Start", "Fail", "Success" and "Unlock"; none for an empty name.
	void ShowView(std::string_view view);

	Callback finishCallback, onCloseCallback;
};

} // namespace NewMap_2
