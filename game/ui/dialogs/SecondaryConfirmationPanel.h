#pragma once

#include "engine/base/Signal.h"
#include "game/ui/dialogs/Dialog.h"

/// A question to which the answer is yes or no.
class SecondaryConfirmationPanel : public Dialog<SecondaryConfirmationPanel>, Answering {
public:
	using SecondaryConfirmationDelegate = std::function<void(bool IsTrue)>;
	Signal<bool> SecondaryConfirmationEvent;

	/// The callback takes the place of all that listened before.
	void Init(std::string info, SecondaryConfirmationDelegate callback);

	void Created() override;

private:
	void OnClickTrue() { Reply(true); }
	void OnClickFalse() { Reply(false); }
	void Reply(bool yes);
};
