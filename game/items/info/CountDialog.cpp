#include "game/items/info/CountDialog.h"

#include "engine/base/Texts.h"
#include "engine/ui/InputField.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/InputStringFormat.h"

#include <algorithm>

COMPONENT_NAME(CountDialog)

void CountDialog::Created() {
	SetText("True/Text", DescFormat::GetWorldStockDesc(111));
	SetText("False/Text", DescFormat::GetWorldStockDesc(112));
	OnClick("True", &CountDialog::OnClickTrue);
	OnClick("False", &CountDialog::Close);
	OnClick("Center/Add", &CountDialog::SellAdd);
	OnClick("Center/Delete", &CountDialog::SellDelete);
	OnClick("Center/Max", &CountDialog::SellAll);
	input = Find<InputField>("Center/InputField");
	input->ended.Add([this](const std::string &) { SellChange(); });
}

void CountDialog::Open(Question next) {
	question = std::move(next);
	node->Show(true);
	SetText("Title", question.title);
	At("Center")->Show(!question.single);
	At("Center_2")->Show(question.single);
	SetText("Center/PropNum",
	        DescFormat::GetWorldStockDesc(110) + DescFormat::GetWorldStockDesc(45) + AsText(question.owned));
	input->SetQuiet("1");
	Choose(1);
}

void CountDialog::SellAdd() {
	if (question.most < 0) return SellAll();
	Choose(InputStringFormat::Input_Add(*input, question.most));
}

void CountDialog::SellDelete() {
	if (question.most < 0) return SellAll();
	Choose(InputStringFormat::Input_Delete(*input, 1));
}

void CountDialog::SellChange() {
	if (question.most < 0) return SellAll();
	Choose(InputStringFormat::Input_Change(*input, question.most, 1));
}

void CountDialog::SellAll() { Choose(InputStringFormat::Input_All(*input, question.most)); }

void CountDialog::Choose(int count) {
	InputNum = std::max(count, 0);
	SetText(question.single ? "Center_2/GoldNum" : "Center/GoldNum", question.describe(InputNum));
}

void CountDialog::OnClickTrue() {
	Close(); // first: the answer may open it again
	auto confirm = question.confirm;
	if (confirm) confirm(InputNum);
}
