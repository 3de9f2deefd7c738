#pragma once

#include "game/shop/sharing/SharePage.h"

#include <deque>

/// Shows a page of the album when it opens; several come one after the other.
class SharePopupPanel : public Dialog<SharePopupPanel, SharePage> {
public:
	void Created() override;
	void Init(int ShareID);
	void AddShareID(int shareID) { ShareIDList.push_back(shareID); }

private:
	void ShowTick();
	void OnClickBox();
	void OnClose();

	std::deque<int> ShareIDList;
};
