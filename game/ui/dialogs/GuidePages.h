#pragma once

#include "engine/ui/Panel.h"

/// Base of the screens that explain a mode, page by page, which layouts fill with <guidepages>. Who reads it for the
/// first time closes it on the last page.
class GuidePages : public Panel {
public:
	void Created() override;

protected:
	/// Whether the player has come to the end of it once.
	virtual bool &WasRead() = 0;

private:
	void TipsChange(int tips);
	void OnClose();
};
