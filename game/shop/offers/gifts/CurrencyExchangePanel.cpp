/*
 * Trades diamonds or gold for a material by one row of the exchange table. Init picks that row;
 * until it has, Frame, the click and the date handler return at once. Frame works out limits,
 * price and result anew from the backpack and the saved counter, and OnClickTrue tests the same
 * limits again before payment. Both ways of paying end in ExChange, which gives the material,
 * raises the counter and closes the dialog.
 */
#include "game/shop/offers/gifts/CurrencyExchangePanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/ColorUtil.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/Countdown.h"
#include "game/app/text/NumFormat.h"
#include "game/app/text/TimeFormat.h"
#include "game/home/invasion/HomeInvasionModule.h"
#include "game/home/invasion/skills/HomeSkillPanel.h"
#include "game/items/BackpackModule.h"
#include "game/items/DropModule.h"
#include "game/items/PropModule.h"
#include "game/items/currency/DiamondCount.h"
#include "game/save/PlayerData.h"
#include "game/shop/FileShopInfo.h"
#include "game/shop/delivery/Purchase.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"
#include "game/ui/widgets/CountControl.h"
#include "game/ui/widgets/Tabs.h"
#include "game/world/clock/UpdateChains.h"
#include "tables/currency_exchange_def.h"

COMPONENT_NAME(CurrencyExchangePanel)

using Exchange = CSV::currency_exchange_def;

namespace {

enum { Total = 414, Pieces = 582, Rate = 1805, Left, ComeBackIn, StorageFull = 1809, NotOnSale = 6513 };
constexpr const char *Name = "CurrencyExchangePanel";

// The counter lives in the present game's shop record, so a write through this reference changes
// what the game keeps. The first request for a row enters one dated today, which starts its first
// period.
CurrencyExchangeInfo &CounterOf(const Exchange &row) {
	auto &counter = PlayerData::Me->ThisFileShopInfo->CurrencyExchangeDic[AsText(row.id())];
	if (!counter)
		counter = std::make_shared<CurrencyExchangeInfo>(CurrencyExchangeInfo{row.id(), TimeFormat::GetNowDay()});
	return *counter;
}

/// Nothing for a material of which any amount can be kept.
std::optional<int> RoomFor(const Exchange &row) {
	int storage = HomeInvasionModule::GetStorageLimit(row.material_type(), row.material_id());
	if (storage < 1) return {};
	// Holding more than the limit gives 0, not a negative room.
	return std::max(0, storage - BackpackModule::GetPropNum(row.material_type(), row.material_id()));
}

/// What so much money brings: no more than can be kept.
int AmountFor(const Exchange &row, int count) {
	// Multiplied in 64 bits, as count times rate can pass the range of an int. With a rate of 100,
	// 3 exchanges and room for 250, the 300 are cut to 250.
	int amount = NumFormat::Count(int64_t(count) * row.conver_ratio());
	return std::min(amount, RoomFor(row).value_or(amount));
}

/// Each exchange costs one of them.
int Funds(const Exchange &row) {
	return BackpackModule::GetPropNum(row.price_type() == PriceType::Diamonds ? Items::Diamond : Items::Gold);
}

} // namespace

void CurrencyExchangePanel::Created() {
	count = Find<CountControl>("Count");
	OnClick("True", &CurrencyExchangePanel::OnClickTrue);
	OnClick("Ret", [] { LoadPanel::ClosePanel(Name); });
	UpdateChains::dateChanged->Add(*this, [this] {
		// The date can change before Init has found a row. Afterwards the renewed counter may
		// allow another count, so the chosen one is set again.
		if (!row) return;
		BeginPeriod();
		count->Set(count->CountInRange());
	});
}

void CurrencyExchangePanel::Init(int id) {
	row = Exchange::Find(id);
	// GetMaxNum divides by the rate, so a row with a rate below 1 is refused like a missing one.
	if (!row || row->conver_ratio() < 1) {
		row = nullptr;
		Toast(NotOnSale);
		return LoadPanel::ClosePanel(Name);
	}
	BeginPeriod();
	// The upper end is a function because funds, room and counter change while the dialog is open.
	// It stays at 1 or more to keep the range from being empty, so a count of 1 does not prove
	// that it can be paid.
	count->SetRange(1, [this] { return std::max(1, std::min(GetMaxNum(), Funds(*row))); });
	count->Set(1);
	Find<Image>("Icon")->sprite = LoadSprite::GetMaterialSprite(row->material_type(), row->material_id());
	for (int currency : {PriceType::Diamonds, PriceType::Gold})
		At(Format("PriceIcon/{0}", currency))->Show(currency == row->price_type());
	SetText("Desc", Format(Word(Rate), Word(Words::YuanUnit + row->price_type()),
	                       PropModule::GetPropName(row->material_type(), row->material_id()), row->conver_ratio()));
	Frame();
}

void CurrencyExchangePanel::BeginPeriod() {
	// With flash_day 0 the counter is never renewed here. Otherwise a period begins on the day
	// this is called, not on a fixed grid: 7 days counted from day 100 end on day 107, but if that
	// is first noticed on day 110, the next runs to 117.
	if (row->flash_day() > 0 && TimeFormat::DaysSince(CounterOf(*row).UpdateDay) >= row->flash_day())
		CounterOf(*row) = {row->id(), TimeFormat::GetNowDay()};
}

int CurrencyExchangePanel::DayOfRenewal() const { return CounterOf(*row).UpdateDay + row->flash_day(); }

int CurrencyExchangePanel::LeftInPeriod() const {
	// More bought than the limit gives 0. A row without a limit gives NoLimit, which Frame
	// compares against to choose its text.
	return row->limit_num() > 0 ? std::clamp(row->limit_num() - CounterOf(*row).BuyNum, 0, NoLimit) : NoLimit;
}

int CurrencyExchangePanel::GetMaxNum() const {
	auto room = RoomFor(*row);
	// Rounds up, so the last exchange may fill the store only in part: room for 250 at a rate of
	// 100 gives (250 + 99) / 100 = 3, and AmountFor cuts the result. No room gives 0.
	int most = room ? int((int64_t(*room) + row->conver_ratio() - 1) / row->conver_ratio()) : NoLimit;
	return std::min(LeftInPeriod(), most);
}

void CurrencyExchangePanel::Frame() {
	if (!row) return;
	int most = LeftInPeriod(); // a store that is full does not wait for the next one
	std::string left = Word(Left) + (most == NoLimit ? Word(Words::NoLimit) : Format(Word(Pieces), most));
	if (most != NoLimit && row->flash_day() > 0) {
		// The factor is a double because an int product would overflow after day 24855.
		double seconds = DayOfRenewal() * 86400.0 - TimeFormat::GetNowSecondsTime();
		left += "   " + Word(Words::AfreshIn) + Duration(WholeMinutes(seconds));
	}
	SetText("Limit", left);
	SetText("Result", PropModule::GetPropName(row->material_type(), row->material_id()) + " " + Word(Words::Times) +
	                      AsText(AmountFor(*row, count->Count())));
	std::string price = AsText(count->Count());
	SetText("Price", Word(Total) + (Funds(*row) < count->Count() ? InRed(price) : price)); // its icon follows
	ShowAsReady(At("True"), GetMaxNum() > 0);
	SetText("Gold/Text", AsText(BackpackModule::GetPropNum(Items::Gold)));
	SetText("Diamonds/Text", DiamondCount::Text());
}

void CurrencyExchangePanel::OnClickTrue() {
	if (!row) return;
	// Comes before the period's limit, since waiting for a new period would not make room.
	if (RoomFor(*row) == 0) return Toast(StorageFull);
	if (GetMaxNum() < 1) return Toast(Format(Word(ComeBackIn), DayOfRenewal() - TimeFormat::GetNowDay()));
	int times = count->Count();
	if (times < 1 || times > GetMaxNum()) return;
	if (row->price_type() == PriceType::Diamonds) {
		if (Funds(*row) < times) return void(DiamondCount::Refuse());
		Purchase::PayDiamonds(
		    times, "货币兑换", [row = row, times] { ExChange(*row, times); }, row->material_type(), row->material_id(),
		    times * row->conver_ratio());
	} else if (row->price_type() == PriceType::Gold) {
		if (Funds(*row) < times) return Toast(Words::NotEnoughGold);
		// ExChange closes the dialog, so the gold is then taken by the local count and not by
		// anything read from the panel.
		ExChange(*row, times);
		BackpackModule::DeleteProp(Items::Gold, times);
	}
}

void CurrencyExchangePanel::ExChange(const Exchange &row, int count) {
	// Must be worked out before the drop, which uses up the room that AmountFor measures.
	int amount = AmountFor(row, count);
	DropModule::AddDropProp(row.material_type(), row.material_id(), amount, DropPropWay::其他);
	DropModule::ShowHint(row.material_type(), row.material_id(), amount);
	// Counts exchanges, not pieces, because limit_num is compared with exchanges.
	CounterOf(row).BuyNum += count;
	if (HomeSkillPanel::Me) HomeSkillPanel::Me->InitTop();
	LoadPanel::ClosePanel(Name);
}
