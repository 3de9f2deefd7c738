#pragma once

#include "game/ui/dialogs/Dialog.h"

struct Sprite;

/// One picture over the whole screen.
class DisplayImagePanel : public Dialog<DisplayImagePanel> {
public:
	void Init(const Sprite *info);

	void Created() override;
	/// Around the picture the screen is dark and takes no taps.
	void Draw(Painter &painter, const Matrix &place) override;
	bool Covers(Vec2) override { return true; }

private:
	void OnClickRet();
};
