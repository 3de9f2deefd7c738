#pragma once

#include "game/app/Singleton.h"
#include "game/ui/dialogs/Dialog.h"

class InputField;

/// Asks how many, from one count to another.
class QuantityControlPanel : public Singleton_Simple<QuantityControlPanel>, Answering {
public:
	/// A start count outside the range is shown as it is, but never chosen.
	void Init(std::string title, int count, int minCount, int maxCount, std::function<void(int)> callback);

	void Created() override;

private:
	void OnClickCountAdd();
	void OnClickCountDelete();
	void OnClickCountMax();
	void OnEndEdit(const std::string &value);
	void OnClickConfirm();
	void OnClose() { LoadPanel::ClosePanel(node); }
	int Within(int count) const;
	void ShowCount(int count);

	int currentCount = 1, minCount = 0, maxCount = 0;
	Ref<InputField> inputField;
	std::function<void(int)> callback;
};
