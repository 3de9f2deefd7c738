#pragma once

#include "engine/base/Global.h"
#include "engine/ui/Panel.h"

namespace CSV {
class island_left_auxiliary_event_def;
}

/// Tells the story of a clue to leave the island, page by page.
class EscapeInfoPanel : public Panel {
public:
	static Global<Ref<EscapeInfoPanel>> Me;

	/// A row of island_left_auxiliary_event_def.
	void Init(int InfoID);

	void Created() override;
	void Frame() override;

private:
	void TurnTo(int page); ///< 0 closes the book

	const CSV::island_left_auxiliary_event_def *page = nullptr;
};
