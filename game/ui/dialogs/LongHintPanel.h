#pragma once

#include "game/ui/dialogs/Dialog.h"

/// A long text to read: rules, notices.
class LongHintPanel : public Dialog<LongHintPanel> {
public:
	/// With a delay it cannot be closed for so many seconds. The callback runs after it was closed.
	void Init(std::string Title, std::string Desc, std::function<void()> callback = {}, bool DescIsCenter = false,
	          float delayCloseTime = 0);

	void Created() override;
	void Frame() override;

private:
	void SetCanClose(bool can);
	void OnClose();
	float timer = 0, delayCloseTime = 0;
	bool canClose = true;
	std::function<void()> EndCalback;
};
