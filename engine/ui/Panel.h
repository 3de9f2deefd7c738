#pragma once

#include "engine/scene/Node.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"

#include <functional>

/// Base of a screen or dialog: finds its widgets by path and binds its buttons. Nothing here fails on a missing
/// widget: it is reported once, and the rest of the screen works.
class Panel : public Component {
protected:
	template<class T> Ref<T> Find(std::string_view path) const { return node->Find<T>(path); }
	NodeRef At(std::string_view path) const { return node->At(path); }

	void SetText(std::string_view path, std::string text) const;

	/// The handler may take the node that was pressed: its name often says what it stands for.
	template<class P> void OnClick(std::string_view path, void (P::*handler)()) {
		OnClick(path, [self = Ref<P>(static_cast<P *>(this)), handler] {
			if (self) ((*self).*handler)();
		});
	}
	template<class P> void OnClick(std::string_view path, void (P::*handler)(NodeRef pressed)) {
		NodeRef pressed = At(path);
		OnClick(path, [self = Ref<P>(static_cast<P *>(this)), handler, pressed] {
			if (self) ((*self).*handler)(pressed);
		});
	}
	void OnClick(std::string_view path, std::function<void()> handler);
};
