#pragma once

#include "engine/ui/Canvas.h"
#include "game/ui/Screen.h"

/// A screen without a look, above all others. For as long as this lives, the world behind it goes at that speed, or
/// stands still.
class UnseenScreen {
public:
	explicit UnseenScreen(float speed = 0) : node(Canvas::Node()->AddChild("UnseenScreen")) {
		World() = speed;
		Screen::Opened(node);
	}
	~UnseenScreen() {
		if (node) node->Remove();
	}
	UnseenScreen(const UnseenScreen &) = delete;
	UnseenScreen &operator=(const UnseenScreen &) = delete;

	const NodeRef node;
	static float &World() {
		static float speed = 0;
		return speed;
	}
};
inline const Screen::Of<UnseenScreen> unseenScreen({.world = [] { return UnseenScreen::World(); }, .stays = true});
