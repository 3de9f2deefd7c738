#pragma once

#include "game/items/PropInfo.h"
#include "game/ui/dialogs/Dialog.h"

/// Lets the player choose one of several items. A long press tells about one. Opened by its name only.
class PropChoosePanel : public Dialog<PropChoosePanel> {
public:
	void Created() override;
	/// The callback gets the place in the list. Without a choice it is not called.
	void Init(std::string TitleDesc, const Records<PropInfo> &propInfos, int defaultIndex,
	          std::function<void(int)> action);

private:
	void ClickItem(const NodeRef &copy);
	void LongClickItem(const NodeRef &copy);
	void ClickUp() { IsLongClick = false; }
	void OnClickTrue();
	void OnClose() { LoadPanel::ClosePanel(node); }
	void ShowLight(int index, bool on) const;

	Records<PropInfo> PropList;
	int ChooseIndex = -1; ///< none
	std::function<void(int)> Callback;
	bool IsLongClick = false;
};
