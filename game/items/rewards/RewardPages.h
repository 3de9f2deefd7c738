#pragma once

#include "engine/ui/Panel.h"

/// Base of the screens that tell what somebody got, page by page, which layouts fill with <rewardpages>. They can be
/// closed from when the last page was seen.
class RewardPages : public Panel {
public:
	void Created() override;

protected:
	/// Begins with the first; without any, the screen closes.
	void ShowPages(size_t count);
	virtual void ShowPage(size_t page) = 0;
	virtual void OnClose();

private:
	void Turn(int pages);
	void Show();

	int page = 0, count = 0;
	bool hasSeenAll = false;
};
