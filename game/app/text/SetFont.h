#pragma once

#include "engine/base/Global.h"
#include "engine/scene/Node.h"

struct Font;

/// Sits on the canvas and gives all its texts the font of the player's language.
class SetFont : public Component {
public:
	static Global<Ref<SetFont>> Me;
	const Font *NowFont = nullptr;

	void Created() override { Me = this; }
	/// Chooses the font again, for all panels that are there.
	void SetNowFont();
	void ToSetTextFont();
	/// For a node and everything below it. Texts may then also run past the bottom of their boxes.
	void SetText(NodeRef trans);
};
