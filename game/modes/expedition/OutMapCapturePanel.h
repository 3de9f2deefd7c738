#pragma once

#include "game/ui/dialogs/Dialog.h"

#include <functional>

struct Pet;

/// The card of a pet that was caught in a fight of an expedition.
class OutMapCapturePanel : public Dialog<OutMapCapturePanel> {
public:
	/// The callback runs once the card is closed.
	void Init(const Pet &pet, std::function<void()> callback);

	void Created() override;

private:
	void OnClose();
	std::function<void()> callback;
};
