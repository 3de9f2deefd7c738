/*
 * Fills the cards of the buff screens and the texts they share. ShowList clones a card for each
 * buff and names it by its index; that name is how MarkInList finds the chosen card again.
 */
#include "game/modes/festivals/luck/BuffCards.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/currency/CurrencyMananger.h"
#include "game/modes/festivals/DailyBuffModule.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/dialogs/LongHintPanel.h"
#include "game/ui/widgets/PanelUtil.h"
#include "tables/Daily_buff_def.h"

using DailyBuff::DailyBuffModule;

static constexpr const char *Cards = "List/Viewport/Content";

SCREEN(BuffCards, .taps = Screen::Guided)

void BuffCards::ShowBuff(const NodeRef &card, int buff, std::function<void()> chosen) {
	auto *row = CSV::Daily_buff_def::Get(buff);
	// A buff without a row hides its card, and the callback is not set.
	card->Show(row);
	if (!row) return;
	card->Find<Image>("")->sprite = LoadSprite::GetDailyBuffBG(row->grade());
	card->Find<Image>("Icon")->sprite = LoadSprite::GetDailyBuffIcon(row->pic_id());
	card->Find<Text>("Grade")->text = DailyBuffModule::GetBuffGradeName(buff);
	card->Find<Text>("Name")->text = DescFormat::GetDesc(row->name());
	card->Find<Text>("Desc")->text = DescFormat::GetDesc(row->desc());
	// A card can be filled again for another buff, so an old mark has to go.
	card->At("Click")->Show(false);
	if (chosen) card->Find<Button>("")->click.Set(std::move(chosen));
}

std::string BuffCards::PriceOr(int free, int buff) {
	auto *row = CSV::Daily_buff_def::Get(buff);
	// An unknown buff is treated as free and gets the caller's text. So does a price type other
	// than advert or diamonds.
	switch (row ? CurrencyTypeEnum(row->price_type()) : CurrencyTypeEnum::free) {
	case CurrencyTypeEnum::ad: return Word(ForAnAdvert);
	case CurrencyTypeEnum::diamond: return AsText(row->price()) + Word(Words::DiamondsUnit);
	default: return Word(free);
	}
}

std::string BuffCards::OwnedText() {
	constexpr int Yours = 3630;
	return Format("{0}{1}{2}/{3}", Word(Yours), Word(Words::Colon), int(DailyBuffModule::Instance->buffIdList.size()),
	              DailyBuffModule::buffMaxCount);
}

void BuffCards::OnClickHelp() {
	constexpr int About = 3631;
	if (auto help = Open<LongHintPanel>()) help->Init(Word(Words::Note), Word(About));
}

void BuffCards::ShowList(const std::vector<int> &buffs, std::function<void(int index)> chosen) const {
	Util::RemoveChildren(At(Cards));
	for (int i = 0; i < int(buffs.size()); i++) {
		NodeRef card = PanelUtil::CloneObj(At("Card"), At(Cards));
		card->name = AsText(i);
		// An empty callback is passed on as null. Wrapped in the lambda it would look set to
		// ShowBuff, and a tap would call an empty std::function, which throws.
		ShowBuff(card, buffs[i], chosen ? std::function<void()>([chosen, i] { chosen(i); }) : nullptr);
	}
}

void BuffCards::MarkInList(int index) const {
	// Goes over all cards, so marking one also clears the one marked before.
	for (const NodeRef &card : At(Cards)->Children()) card->At("Click")->Show(card->name == AsText(index));
}
