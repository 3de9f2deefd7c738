#pragma once

#include "game/shop/mall/ShopView.h"
#include "game/ui/dialogs/Dialog.h"

/// The scenes to which helpers can be sent, with who is there now and how long he still takes.
class HandymanDelegatePanel : public Dialog<HandymanDelegatePanel, ShopView> {
public:
	void InitSceneList();

	void Created() override;
	void FirstFrame() override;
	void Frame() override;

private:
	void ShowHelper(const NodeRef &item, int scene);
	void OnClickItem(int scene);
	static void OnClickSpeedUpBtn(int scene);
	static void OnClickChooseBtn(int scene);
};
