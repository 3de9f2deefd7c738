#include "game/ui/dialogs/QuantityControlPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/InputField.h"
#include "game/app/DescFormat.h"

#include <algorithm>

COMPONENT_NAME(QuantityControlPanel)

void QuantityControlPanel::Created() {
	Singleton_Simple::Created();
	SetText("True/Text", DescFormat::GetWorldStockDesc(111));
	SetText("False/Text", DescFormat::GetWorldStockDesc(112));
	OnClick("Center/Add", &QuantityControlPanel::OnClickCountAdd);
	OnClick("Center/Delete", &QuantityControlPanel::OnClickCountDelete);
	OnClick("Center/Max", &QuantityControlPanel::OnClickCountMax);
	OnClick("True", &QuantityControlPanel::OnClickConfirm);
	OnClick("False", &QuantityControlPanel::OnClose);
	OnClick("Ret", &QuantityControlPanel::OnClose);
	inputField = Find<InputField>("Center/InputField");
	inputField->ended.Add([this](const std::string &value) { OnEndEdit(value); });
}

void QuantityControlPanel::Init(std::string title, int count, int minCount, int maxCount,
                                std::function<void(int)> callback) {
	BeginFilling();
	SetText("Title", std::move(title));
	this->minCount = minCount;
	this->maxCount = maxCount;
	this->callback = std::move(callback);
	ShowCount(count);
}

int QuantityControlPanel::Within(int count) const { return std::min(std::max(count, minCount), maxCount); }

void QuantityControlPanel::ShowCount(int count) {
	currentCount = count;
	inputField->SetQuiet(AsText(count));
}

void QuantityControlPanel::OnClickCountAdd() {
	if (currentCount < maxCount) ShowCount(currentCount + 1);
}

void QuantityControlPanel::OnClickCountDelete() {
	if (currentCount > minCount) ShowCount(currentCount - 1);
}

void QuantityControlPanel::OnClickCountMax() { ShowCount(maxCount); }

void QuantityControlPanel::OnEndEdit(const std::string &value) {
	auto typed = ReadInt(value);
	ShowCount(typed ? Within(*typed) : currentCount);
}

void QuantityControlPanel::OnClickConfirm() {
	if (Answer({[callback = callback, count = Within(currentCount)] {
		    if (callback) callback(count);
	    }}))
		OnClose();
}
