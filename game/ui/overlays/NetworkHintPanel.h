#pragma once

#include "engine/base/Global.h"
#include "engine/ui/Panel.h"

/// Stops the world while a game that needs the network has none. It goes by itself.
class NetworkHintPanel : public Panel {
public:
	static Global<Ref<NetworkHintPanel>> Me;
	void Created() override;
	void Frame() override;
};
