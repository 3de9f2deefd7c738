#include "game/modes/festivals/luck/DailyBuffReplacePanel.h"

#include "game/app/Words.h"
#include "game/items/currency/CurrencyMananger.h"
#include "game/modes/festivals/DailyBuffModule.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"
#include "tables/Daily_buff_def.h"

COMPONENT_NAME(DailyBuffReplacePanel)

using DailyBuff::DailyBuffModule;

void DailyBuffReplacePanel::Created() {
	SetText("Skip/Text", Word(Words::Skip));
	SetText("Receive/Text", Word(Words::Claim));
	SetText("NoChoice", Word(Words::PickOne));
	OnClick("Skip", [this] { LoadPanel::ClosePanel(node); });
	OnClick("Receive", [this] { OnClickReplace(); });
}

void DailyBuffReplacePanel::Init(int id) {
	buffID = id;
	replaceIndex = -1;
	ShowBuff(At("New"), id);
	ShowList(DailyBuffModule::Instance->buffIdList, [this](int index) {
		replaceIndex = index;
		MarkInList(index);
		At("NoChoice")->Show(false);
	});
}

void DailyBuffReplacePanel::OnClickReplace() {
	if (replaceIndex < 0) return Toast(Words::PickOne);
	auto *row = CSV::Daily_buff_def::Get(buffID);
	if (!row || !DailyBuffModule::Instance->CanReplace(replaceIndex, buffID)) return;
	auto replace = [index = replaceIndex, id = buffID](bool paid) {
		if (!paid || !DailyBuffModule::Instance->ReplaceBuff(index, id)) return;
		LoadPanel::ClosePanel("DailyBuffReplacePanel");
		LoadPanel::ClosePanel("DailyBuffSelectPanel");
	};
	if (CurrencyTypeEnum(row->price_type()) == CurrencyTypeEnum::free) return replace(true);
	CurrencyMananger::DeleteCurrency(CurrencyTypeEnum(row->price_type()), 0, row->price(), replace);
}
