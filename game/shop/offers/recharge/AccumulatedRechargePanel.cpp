/*
 * Shows the tiers of a spending event against the total that the service reported, and gives out a
 * tier's reward after the service has agreed. A press on a tier's button runs from OnClickReceive
 * to the service, for one tier also through AskForExtra, and ends in ReceiveDrop, which marks the
 * tier and redraws. The total and the end time live in System(), the claimed tiers there and in
 * the player data. shownTotal is the total last drawn: InitRight sets it before it calls AddTier,
 * which judges the tiers by it, and Frame compares it to notice a change.
 */
#include "game/shop/offers/recharge/AccumulatedRechargePanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/TimeFormat.h"
#include "game/items/DropModule.h"
#include "game/items/rewards/ShowRewardPanel.h"
#include "game/net/ServicesDataMethod.h"
#include "game/net/requests/LoadingPanel.h"
#include "game/net/requests/Payload.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/save/RecordModule.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/shop/offers/recharge/AccumulatedRechargeExchangeData.h"
#include "game/shop/offers/recharge/AccumulatedRechargeExchangePanel.h"
#include "game/shop/offers/selling/ItemCells.h"
#include "game/shop/offers/selling/Selling.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"
#include "game/ui/widgets/IntoView.h"
#include "tables/accumulated_recharge_def.h"

COMPONENT_NAME(AccumulatedRechargePanel)

using namespace NetServices;

namespace {

enum { Year = 683, Month, PaidSoFar = 2539, PayInAll = 2701, EndsOn = 2812 };
constexpr int WithoutEnd = 2023; ///< the year of such an end, or an earlier one
constexpr int MallPackages = 1;
constexpr const char *Row = "Viewport/Content/Tier";

DateTime End() { return DateTime::From(double(System().accumulatedRechargeEndTime)); }

// An entry in either list is enough to count as claimed. ReceiveDrop writes to both.
bool IsReceived(const CSV::accumulated_recharge_def &tier) {
	return Util::ArrayContain(System().receivedAccumulatedRechargeList_6, tier.id()) ||
	       Util::ArrayContain(PlayerData::Me->receivedAccumulatedRechargeList_6, tier.id());
}

} // namespace

bool AccumulatedRechargePanel::IsShow() {
	// A total of zero still shows the event; a negative one hides it.
	if (System().accumulatedRecharge < 0) return false;
	// An end in 2022 or 2023 never expires, whatever today's date is. An end in 2030 holds up to
	// and including its last second.
	return End().year <= WithoutEnd || End().Seconds() >= TimeFormat::GetDateTime().Seconds();
}

bool AccumulatedRechargePanel::IsShowRedPoint() {
	if (!IsShow()) return false;
	// A tier of 60 with a total of exactly 60 already waits to be claimed.
	for (const Tier &tier : Tier::ms_table)
		if (tier.price() <= System().accumulatedRecharge && !IsReceived(tier)) return true;
	// Created stores today's day, so this part of the red point goes out once the panel was opened
	// and returns on a later day.
	return TimeFormat::DaysSince(System().accumulatedRechargeDay) > 0;
}

void AccumulatedRechargePanel::Created() {
	System().accumulatedRechargeDay = TimeFormat::GetNowDay();
	AccumulatedRechargeExchangeData::Present().ResetByDay();
	OnClick("Ret", [] { LoadPanel::ClosePanel("AccumulatedRechargePanel"); });
	OnClick("Mall", [] { Selling::OpenMall(MallPackages, 1); });
	OnClick("ExchangeShop", [] { Open<AccumulatedRechargeExchangePanel>(); });
	// Without a real end the text stays as the layout has it.
	if (DateTime end = End(); end.year > WithoutEnd)
		SetText("EndTime", Word(EndsOn) + AsText(end.year) + Word(Year) + AsText(end.month) + Word(Month) +
		                       AsText(end.day) + Word(Words::DayOfDate));
	InitRight();
	InitLeft();
}

/// It begins with what has not been claimed yet.
void AccumulatedRechargePanel::FirstFrame() {
	// Takes the first unclaimed tier in table order, whether it is reached or not. It relies on
	// InitRight having added the rows, which AddTier names by tier id. When all are claimed the
	// list stays where it is.
	for (const Tier &tier : Tier::ms_table)
		if (!IsReceived(tier)) return BringIntoView(At(Row)->Parent()->Child(AsText(tier.id())));
}

void AccumulatedRechargePanel::Frame() {
	constexpr float SecondsAPicture = 5;
	// A tap on a tier or on one of its items sets this time back to zero, which keeps the current
	// picture for five more seconds.
	if ((pictureTime += float(Clock::Step())) > SecondsAPicture) {
		pictureTime = 0;
		picture++;
		InitLeft();
	}
	// An answer in OnClickReceive can change the total while the panel is open. The comparison
	// keeps the rows from being rebuilt in each frame.
	if (shownTotal != System().accumulatedRecharge) InitRight();
	At("ExchangeShop/RedPoint")->Show(AccumulatedRechargeExchangeData::Present().IsShowRedPoint());
}

void AccumulatedRechargePanel::InitLeft() {
	constexpr size_t Pictures = 3;
	std::vector<int> tiers;
	// At most the first three tiers of the table have their picture shown.
	for (const Tier &tier : Tier::ms_table)
		if (tiers.size() < Pictures) tiers.push_back(tier.id());
	auto image = Find<Image>("Publicity");
	// The counter picture just grows, and the remainder turns it into an index: with three tiers,
	// picture 4 shows the second. The check for an empty list also prevents a division by zero.
	if (!tiers.empty())
		image->sprite = LoadSprite::GetAccumulatedRechargeImage(Format("Publicity_{0}", tiers[picture % tiers.size()]));
	image->node->Show(image->sprite != nullptr);
}

void AccumulatedRechargePanel::InitRight() {
	shownTotal = System().accumulatedRecharge;
	ItemCells::Clear(At(Row));
	const Tier *next = nullptr;
	for (const Tier &tier : Tier::ms_table) {
		// Moves on while the tier held so far is reached. With prices 10, 50, 100 and a total of
		// 50 it ends at 100; with a total of 500 it also ends at 100, the last one. This needs the
		// table to be in rising order of price.
		if (!next || next->price() <= shownTotal) next = &tier;
		AddTier(tier);
	}
	At("Progress")->Show(next != nullptr);
	if (!next) return;
	int total = std::max(shownTotal, 0);
	// 30 paid towards 60 gives 0.5. The share stops at 1 when the last tier is passed, and a price
	// of zero is taken as 1 to avoid dividing by it.
	float share = std::min(1.0f, float(total) / float(std::max(next->price(), 1)));
	Find<Image>("Progress/Image")->fill.amount = share;
	// The offset runs from minus half the bar's width to plus half, so a share of 0.5 puts the
	// marker at 0.
	At("Progress/Marker")->offset.x = (share - 0.5f) * At("Progress")->Size().x;
	std::string goal = total > next->price() ? "" : Format("/{0}", next->price()); // beyond the last there is none
	SetText("Progress/Text", Format("{0}{1}{2}{3}", Word(PaidSoFar), Word(Words::Colon), total, goal));
}

void AccumulatedRechargePanel::AddTier(const Tier &tier) {
	NodeRef row = ItemCells::Add(At(Row), AsText(tier.id()));
	row->Find<Text>("Name")->text = Word(PayInAll) + Selling::Money(tier.price());
	auto holdPicture = [this] { pictureTime = 0; };
	row->Get<Button>()->click.Set(holdPicture);
	for (const std::string &drop : DropModule::AnalysisDrop(tier.drop_id(), 1, 0))
		if (auto item = DropModule::ReadDrop(drop))
			ItemCells::Add(row->At("Viewport/Content/Item"), item->Type, item->ID, item->Num)
			    ->Get<Button>()
			    ->click.Add(holdPicture);
	// shownTotal must be up to date here. Of the three captions, the one for a claimed tier also
	// needs the total to reach the price.
	bool isReached = shownTotal >= tier.price(), waits = isReached && !IsReceived(tier);
	row->Find<Text>("Buy/Text")->text = Word(waits ? Words::Claim : isReached ? Words::Claimed : Words::NotYet);
	row->At("Buy/RedPoint")->Show(waits);
	row->Find<Button>("Buy")->usable = waits;
	// The click keeps a reference to the table's row, not a copy, so the table has to stay in
	// place as long as the button.
	row->Find<Button>("Buy")->click.Set([&tier] { OnClickReceive(tier); });
}

// Receiving

/// The service only says yes. For whoever has tired of waiting for that, nothing is given or exchanged any more.
static void AskAbout(Request row, Json what, Callback answered) {
	// The request came by value, so these settings hold for this one call and leave the caller's
	// entry as it was.
	row.cover = Request::Opens;
	row.effect = Request::OnlyAsks;
	HttpRequest{.row = row, .arguments = {std::move(what)}, .callback = std::move(answered)}.Start();
}

void AccumulatedRechargePanel::OnClickReceive(const Tier &tier) {
	constexpr int RareTier = 5;
	if (IsReceived(tier)) return Toast(Words::Claimed);
	AskAbout(Requests::GetAccumulateRecharge, tier.price(), [&tier](const Json &answer) {
		// The total is taken over before the code is looked at, so a refusal can correct it too.
		// Frame then redraws the rows.
		if (answer.Has("recharge")) System().accumulatedRecharge = answer["recharge"].Int(System().accumulatedRecharge);
		if (!answer.IsNull() && CodeOf(answer) != Codes::Done) return HttpRequest::ShowRefusal(answer);
		// The code alone does not suffice: the total inside the deciphered data must reach the
		// price as well. For a tier of 50, a 49 in there ends the claim without a message.
		if (CodeOf(answer) != Codes::Done || Payload::Decipher(answer["data"].Text())["recharge"].Int() < tier.price())
			return;
		// This tier needs a second consent before its reward is given.
		if (tier.id() == RareTier)
			AskForExtra(OfTier, tier.id(), [&tier] { ReceiveDrop(tier); });
		else
			ReceiveDrop(tier);
	});
}

void AccumulatedRechargePanel::AskForExtra(Extra type, int id, std::function<void()> agreed) {
	Json request = ServicesDataMethod::GetDefaultReqData();
	request.Set("extrasType", int(type)).Set("extrasID", id);
	AskAbout(Requests::AccumulateRechargeExtras, request, [type, agreed](const Json &answer) {
		auto agrees = [type](const Json &part) {
			// For a tier the soft code counts as consent too; for an exchange it does not.
			return CodeOf(part) == Codes::Done || (type == OfTier && CodeOf(part) == Codes::Soft);
		};
		// Both the answer and the data within it must carry an agreeing code.
		if (agrees(answer) && agrees(answer["data"])) return agreed();
		if (!answer.IsNull()) HttpRequest::ShowRefusal(answer);
	});
}

void AccumulatedRechargePanel::ReceiveDrop(const Tier &tier) {
	constexpr int Golden = 1;
	// Looks again whether the tier is claimed, since another answer may have come first. The
	// reward panel has to open before anything is marked: if it does not, the tier stays open to
	// be claimed.
	auto reward = IsReceived(tier) ? Ref<ShowRewardPanel>() : Open<ShowRewardPanel>();
	if (!reward) return;
	System().receivedAccumulatedRechargeList_6.push_back(tier.id());
	PlayerData::Me->receivedAccumulatedRechargeList_6.push_back(tier.id());
	reward->Init(Word(Words::LookWhatYouGot), DropModule::AnalysisDrop(tier.drop_id(), 1, 0), Golden, nullptr);
	RecordModule::AddRecord(RecordModule::RecordGroupName::累充5领取,
	                        Format("ID:{0}#金额:{1}", tier.id(), tier.price()));
	TalkingDataMoudle::GameMonitorByKeyValuePair("累充5", "领奖奖励", AsText(tier.price()));
	PurchaseDropModule::SaveNow();
	// The panel may have been closed while the service was asked. The redraw is called for here
	// because the total has not changed, so Frame would not notice the claim.
	if (Me) Me->InitRight();
}
