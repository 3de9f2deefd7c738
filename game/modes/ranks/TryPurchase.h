#pragma once

#include "engine/ui/Panel.h"
#include "game/items/costs/Costs.h"

#include <functional>

/// Base of the screens that sell one more try of a mode, which layouts fill with <trypurchase>. The game service sells
/// it; only then anything is paid.
class TryPurchase : public Panel {
public:
	void Created() override;
	void Frame() override;
	void OnClickTrueBtn();

protected:
	struct Offer {
		int list;       ///< the mode's rank list
		int left, most; ///< tries
		Costs materials;
		int diamonds;
		int closed = 0; ///< the text that says so, while nobody could use it
		int WhyNotSold() const;
	};
	virtual Offer Next() const = 0;
	/// Runs once a try was bought, before the screen closes.
	std::function<void()> callback;
};
