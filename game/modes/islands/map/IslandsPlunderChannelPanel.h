#pragma once

#include "game/ui/dialogs/Dialog.h"

namespace IslandsPlunder {

/// The channels that are open. Whoever goes to the special waters for the first time is shown how things are done
/// there.
class IslandsPlunderChannelPanel : public Dialog<IslandsPlunderChannelPanel> {
public:
	/// The tutorial of the special waters, for a player who has not been through it.
	static void ShowAround();

	void Created() override;

private:
	void OnClickChanenl(int channel);
};

} // namespace IslandsPlunder
