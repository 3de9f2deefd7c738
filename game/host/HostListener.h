#pragma once

#include "engine/scene/Component.h"
#include "game/host/Host.h"

/// A component to which the host sends messages.
class HostListener : public Component {
protected:
	/// For as long as the component lives.
	void Hear(std::string name, std::function<void(const std::string &text)> handler) {
		Host::Messages->Add([self = Ref(this), name, handler](std::string_view message, std::string_view text) {
			if (self && message == name) handler(std::string(text));
		});
	}
};
