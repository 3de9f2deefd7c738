#include "game/login/payment/PayCheck.h"

#include "engine/base/Texts.h"
#include "engine/files/Files.h"
#include "game/app/MainApp.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/login/Asking.h"
#include "game/login/channels/Channels.h"
#include "game/login/channels/WXAPI.h"
#include "game/login/payment/PaidGoods.h"
#include "game/login/payment/Payment.h"
#include "game/login/title/SelectPeoplePanel.h"
#include "game/modes/remademap/MapStores.h"
#include "game/net/ServicesDataMethod.h"
#include "game/net/requests/GameHttpService.h"
#include "game/net/requests/LoadingPanel.h"
#include "game/net/requests/Payload.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/save/RecordModule.h"
#include "game/save/SlotSave.h"
#include "game/save/files/GameFilePath.h"
#include "game/shop/Goods.h"
#include "game/shop/delivery/OrderRecords.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"

#include <map>
#include <set>

using namespace NetServices;

namespace {

enum { StillConfirming = 628, NotConfirmed = 5040 };
constexpr std::string_view NoSuchOrder = "10802", NotPaidYet = "10807";
constexpr int MostWaits = 15, Recoveries = 5;

Global<std::set<std::string>> recovering; ///< a lost order may be reported by the device and by its store
Global<std::multiset<std::string>> asked; ///< products of whose orders the service is being asked
/// For each product the message of its last order in this run. The device notes only the last of all.
Global<std::map<std::string, std::string>> lastOrders;
/// Of the order that is asked for again before its product is paid for once more.
Global<std::function<void()>> ifUnpaid;

UserInformation &User() { return FileSaveData::Me->GSystem.userInformation; }
/// And at home: on the other island he has another bag.
bool IsInGame() { return MainApp::Me && MainApp::Me->IsCanStart && RemakeMap::MapManager::OnMainIsland(); }

/// For each of the last orders the slot in which it was made, and its message.
std::string OriginFile() { return GameFilePath::OfThisDevice("orders.txt"); }
std::vector<std::string> Origins() { return Split(Files::Read(OriginFile()).value_or(""), "\n"); }

/// -1 when that is not known.
int SlotOf(const std::string &message) {
	for (const std::string &line : Origins())
		if (size_t blank = line.find(' '); blank != line.npos && line.substr(blank + 1) == message)
			return ToInt(line.substr(0, blank), -1);
	return -1;
}

void NoteOrigin(int slot, const std::string &message) {
	constexpr size_t Most = 20;
	std::vector<std::string> lines = Origins();
	std::erase_if(lines, [&](const std::string &line) { return line.ends_with(" " + message); });
	lines.insert(lines.begin(), Format("{0} {1}", slot, message));
	lines.resize(std::min(lines.size(), Most));
	Files::Write(OriginFile(), Join(lines, "\n"));
}

/// Stands for the message of an order that its store has yet to report: perhaps not before another game is played.
std::string Begun(const ProductID &product) { return "begun:" + product.Text(); }

int OriginOf(const std::string &productID) {
	auto product = ProductID::Read(productID);
	int slot = product ? SlotOf(Begun(*product)) : -1;
	return slot < 0 && IsInGame() ? FileSaveData::Me->ReadSaveID : slot;
}

bool IsAnotherGame(int slot) { return slot != FileSaveData::Me->ReadSaveID && FileSaveData::Me->IsUsed(slot); }

/// Roles belong to the account. All else needs a game to lie in.
bool CanBeDelivered(std::optional<ProductID> product, int slot, bool isAwaited) {
	return (IsInGame() && !IsAnotherGame(slot)) ||
	       (isAwaited && product && product->type == ShopType::Function && SelectPeoplePanel::Me);
}

/// The store first: what it reports again is then still known here as well.
void Forget(const PaidOrder &order) {
	Util::Communication("SendFinshOrder", order.id);
	std::erase_if(*lastOrders, [&](auto &last) { return last.second == order.message; });
	GameSystem &system = FileSaveData::Me->GSystem;
	if (system.OPPOOrderID == order.id) system.OPPOOrderID = system.OPPOShopID = "";
	if (User().OrderString == order.message) {
		User().OrderString.clear();
		User().FindOrderTimes = 0;
	}
	FileSaveData::SaveFile();
}

Task ForgetWhenSaved(PaidOrder order) {
	if (!IsInGame()) {
		if (FileSaveData::SaveFile()) Forget(order);
		co_return;
	}
	SlotSave::End();
	MainApp::Me->SaveFile(false);
	co_await Until([] { return !SlotSave::Running(); });
	if (!FileSaveData::Me->isSaveEnd) co_return;
	Forget(order);
	// Nobody will report the order again. Whoever goes on with another device has to find there what it brought.
	ServicesDataMethod::ZipFileToUp();
}

Task Ask(PaidOrder order, RequstToken token, int waits, Json &answer) {
	auto product = ProductID::Read(order.productID);
	auto send = [&](Callback done) {
		Json parameters = Json::Object().Set("transactionID", order.transactionID).Set("token", token.Token());
		parameters.Set("date", Payload::Date()).Set("includeGoodsArr", PaidGoods::IncludeGoodsArr());
		order.ask(product ? product->ExtraDiamonds() : 0, parameters, std::move(done));
	};
	co_await Asking::AwaitWithToken(send, answer);
	for (; waits > 0 && CodeOf(answer) == NotPaidYet; waits--) {
		co_await RealSeconds(order.patience);
		co_await Asking::AwaitWithToken(send, answer);
	}
}

void RecordPay(const PaidOrder &order, const std::string &code) {
	RecordModule::AddRecord(
	    RecordModule::RecordGroupName::支付记录,
	    Format("{0}#{1}#{2}", MainApp::Me->GetPlatformType(), order.record, code.empty() ? "*" : code));
}

void TellFailure(const std::string &code) {
	if (code == Codes::Done) Toast(Words::NotVerified);
	bool isRefused = ReadInt(code) && code != Codes::Done && code != NotPaidYet;
	isRefused ? Payment::Fail(code + "\n" + Word(NotConfirmed)) : Payment::StayUnconfirmed();
}

Task Check(PaidOrder order, bool isAwaited) {
	auto product = ProductID::Read(order.productID);
	auto hasPlace = [=, slot = SlotOf(order.message)] { return CanBeDelivered(product, slot, isAwaited); };
	if (!isAwaited) co_await Until(hasPlace);

	RequstToken token;
	Json answer;
	auto underWay = asked->insert(order.productID);
	// What he buys now waits for that. Were he to go on, its payment would begin in the middle of something else.
	auto hold = order.unpaid ? LoadingPanel::Hold() : nullptr;
	co_await Ask(order, token, isAwaited && !order.unpaid && order.patience > 0 ? MostWaits : 0, answer);
	asked->erase(underWay);
	hold.reset();
	std::string code = CodeOf(answer);
	bool isConfirmed = code == Codes::Done && Payload::Unpack(answer, token);
	if (order.unpaid && (code == NotPaidYet || code == NoSuchOrder)) {
		OrderRecords::ClearLocalOrder(order.id);
		Payment::End();
		co_return order.unpaid();
	}
	// The player may have tired of waiting, and begun another purchase.
	if (isAwaited && Payment::UnderWay() == product) isConfirmed ? Payment::End() : TellFailure(code);

	if (isConfirmed && !hasPlace()) co_await Until(hasPlace);
	if (isConfirmed || code != Codes::Done) RecordPay(order, code);
	bool isDone = isConfirmed && (!product || PaidGoods::Deliver(*product, order.id, order.transactionID, answer));
	if (isDone) co_await ForgetWhenSaved(order);
	OrderRecords::ClearLocalOrder(order.id);
	recovering->erase(order.id);
}

/// True for an order that needs no check, because it is being checked or was delivered.
bool IsDealtWith(const PaidOrder &order) {
	if (recovering->contains(order.id)) return true;
	bool isChecked = OrderRecords::LocalOrderIsTrue(order.id);
	bool isDelivered = !isChecked && (OrderRecords::OrderIsUse(order.id) || OrderRecords::IsInAnySave(order.id));
	auto isIt = [&](auto &last) { return last.second == order.message; };
	bool isLeftOver = isDelivered && (User().OrderString == order.message || std::ranges::any_of(*lastOrders, isIt));
	bool isRefused = !isLeftOver && (isChecked || isDelivered) && OrderRecords::IsGuarded();
	if (isRefused) OrderRecords::Refuse();
	if (isDelivered && (isLeftOver || isRefused)) Forget(order);
	return isLeftOver || isRefused;
}

} // namespace

void PayCheck::Begin(PaidOrder order) {
	order.unpaid = std::exchange(*ifUnpaid, {});
	if (order.id.empty() || IsDealtWith(order)) return order.unpaid ? Payment::End(), order.unpaid() : void();
	if (order.transactionID.empty()) order.transactionID = order.id;
	if (order.record.empty()) order.record = order.message;
	OrderRecords::AddProcessingOrders(order.id);
	Remember(order.message, order.productID);

	bool isAwaited = Payment::UnderWay() && Payment::UnderWay() == ProductID::Read(order.productID);
	if (!isAwaited)
		recovering->insert(order.id);
	else if (!PlayerData::Me->isPaying)
		Open<LoadingPanel>();
	GameHttpService::Instance->Run(Check(std::move(order), isAwaited));
}

void PayCheck::SettleEarlier(ProductID product, std::function<void()> buy) {
	bool awaitsStore = StoreChannel::Current && Payment::HasJustBegun(product);
	if (awaitsStore || asked->contains(product.Text())) return Toast(StillConfirming);
	std::string message = (*lastOrders)[product.Text()];
	if (message.empty() && User().OrderShopID == product.Text() && User().FindOrderTimes > 0)
		message = User().OrderString;
	if (message.empty() || Payment::UnderWay() || !GameHttpService::Exists() || IsOfAnotherGame(message)) return buy();
	Payment::Begin(product);
	ifUnpaid = std::move(buy);
	if (StoreChannel::Current)
		StoreChannel::Current->BuyCallBack(message);
	else
		WXAPI::PayQuery(message + "|" + product.Text());
	if (auto unread = std::exchange(*ifUnpaid, {})) Payment::End(), unread();
}

void PayCheck::Remember(const std::string &message, const std::string &productID) {
	(*lastOrders)[productID] = message;
	if (User().OrderString == message) return;
	User().OrderString = message;
	User().OrderShopID = productID;
	User().FindOrderTimes = Recoveries;
	FileSaveData::SaveFile();
	if (int slot = OriginOf(productID); slot >= 0 && SlotOf(message) < 0) NoteOrigin(slot, message);
}

void PayCheck::Expect(const ProductID &product) {
	bool isPlaying = MainApp::Me && MainApp::Me->IsCanStart;
	NoteOrigin(isPlaying ? FileSaveData::Me->ReadSaveID : -1, Begun(product));
}

bool PayCheck::IsOfAnotherGame(const std::string &message) { return IsAnotherGame(SlotOf(message)); }
