#include "game/ui/dialogs/InputCountPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/InputField.h"
#include "game/app/DescFormat.h"

#include <algorithm>

COMPONENT_NAME(InputCountPanel)

void InputCountPanel::Created() {
	Singleton_Simple::Created();
	SetText("True/Text", DescFormat::GetWorldStockDesc(111));
	SetText("False/Text", DescFormat::GetWorldStockDesc(112));
	OnClick("Center/Add", &InputCountPanel::OnClickAdd);
	OnClick("Center/Delete", &InputCountPanel::OnClickDelete);
	OnClick("Center/Max", &InputCountPanel::OnClickMax);
	OnClick("True", &InputCountPanel::OnClickTrue);
	OnClick("False", &InputCountPanel::OnClickFalse);
	OnClick("Ret", &InputCountPanel::OnClickFalse);
	inputField = Find<InputField>("Center/InputField");
	inputField->ended.Add([this](const std::string &value) { ShowCount(ToInt(value, tmp_Count)); });
}

void InputCountPanel::Init(std::string title, int currentCount, int maxCount, Callback trueCallbak,
                           Callback falseCallback) {
	BeginFilling();
	SetText("Title", std::move(title));
	tmp_Count = currentCount;
	this->maxCount = maxCount;
	this->trueCallbak = std::move(trueCallbak);
	this->falseCallback = std::move(falseCallback);
	inputField->SetQuiet(AsText(currentCount));
}

void InputCountPanel::ShowCount(int count) {
	tmp_Count = std::max(0, std::min(count, maxCount));
	inputField->SetQuiet(AsText(tmp_Count));
}

void InputCountPanel::Finish(Callback callback) {
	ShowCount(tmp_Count);
	if (Answer({[&] {
		    if (callback) callback(tmp_Count);
	    }}))
		LoadPanel::ClosePanel(node);
}
