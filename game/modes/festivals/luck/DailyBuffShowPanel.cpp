/*
 * Fills a list of buffs in one of two views: those the player holds, or the table rows that name
 * an effect. Created first has outdated buffs cleared and then calls Init, which redraws title,
 * captions and list from the view it is given. The switch button and a change of date go through
 * Init too.
 */
#include "game/modes/festivals/luck/DailyBuffShowPanel.h"

#include "game/app/Words.h"
#include "game/modes/festivals/DailyBuffModule.h"
#include "game/ui/LoadPanel.h"
#include "game/world/clock/UpdateChains.h"
#include "tables/Daily_buff_def.h"

COMPONENT_NAME(DailyBuffShowPanel)

using DailyBuff::DailyBuffModule;

void DailyBuffShowPanel::Created() {
	DailyBuffModule::Instance->ClearBuffByTime();
	UpdateChains::dateChanged->Add(*this, [this] { Init(showEnum); });
	OnClick("Help", OnClickHelp);
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	OnClick("Switch", [this] { Init(showEnum == ShowEnum::Get ? ShowEnum::All : ShowEnum::Get); });
	Init(ShowEnum::Get);
}

void DailyBuffShowPanel::Init(ShowEnum view) {
	// The word numbers run on from MyLuck, so NoneYet is 3628, All 3629 and Yours 3630.
	enum { MyLuck = 3627, NoneYet, All, Yours, ArenaComesFirst = 17760 };
	showEnum = view;
	bool isAll = view == ShowEnum::All;
	std::vector<int> buffs = DailyBuffModule::Instance->buffIdList;
	if (isAll) {
		buffs.clear();
		for (auto &row : CSV::Daily_buff_def::ms_table)
			if (!row.effect_type().empty() && row.effect_type()[0] != 0) buffs.push_back(row.id());
	}
	SetText("Title", Word(isAll ? All : MyLuck));
	SetText("Switch/Text", Word(isAll ? Yours : All));
	SetText("Owned", isAll ? "" : OwnedText());
	SetText("None", buffs.empty() ? Word(DailyBuffModule::IsOpen() ? NoneYet : ArenaComesFirst) : "");
	ShowList(buffs);
}
