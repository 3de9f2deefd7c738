// The desk host's side of paying: it marks orders as paid in the game's own service, and goes on reporting them until
// the game says that they are delivered.

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/host/DeskHost.h"
#include "game/host/Stores.h"
#include "game/host/stores/PracticePaymentPanel.h"
#include "game/net/requests/LoadingPanel.h"
#include "game/save/FileSaveData.h"
#include "game/ui/LoadPanel.h"
#include "service/payments/Orders.h"
#include "service/payments/Product.h"

namespace {

using Request = DeskHost::Request;
using Service::Order;

enum { NoPaymentHere = 5036 };
/// Their ids are kept with the service's state, so that no kill can come between paying and noting.
constexpr const char *Undelivered = "undelivered orders";

int64_t User() { return ReadInt64(FileSaveData::UserID()).value_or(0); }

/// With the message of the present store.
void Report(const Order &order) {
	auto send = [](const char *message, std::vector<std::string> fields) {
		(*Host::Messages)(message, Join(fields, "|"));
	};
	std::string amount = AsText(order.price * 100);
	if (Stores::Is({"VIVO"}))
		return send("VIVOBuyCallBack", {order.productID, order.id, order.id, "desk", "desk", amount, "desk"});
	if (Stores::Is({"OPPO"})) return send("OppoBuyCallBack", {order.productID, order.id, amount});
	if (Stores::Is({"MI"})) return send("MIBuyCallBack", {order.productID, order.id});
	if (Stores::Is({"HUAWEI"})) return send("HuaweiBuyCallBack", {order.id, order.productID, "desk"});
	if (Stores::Is({"HONOR"})) return send("HonorBuyCallBack", {order.id, order.productID, "desk"});
	send("PayQuery", {order.id, order.productID});
}

/// Makes the order unless the game has made it. Nothing when there is no service, or it does not sell that.
std::optional<Order> TakeMoney(const std::string &productID, const std::string &id) {
	std::optional<Order> order;
	bool isStored = Service::Change([&, user = User()](Service::State &state) {
		order = Service::Orders::Find(state, id);
		if (!order) order = Service::Orders::Make(state, user, productID, id);
		if (!order || order->user != user || order->productID != productID) return order.reset();
		Service::Orders::MarkPaid(state, order->id);
		state.Keep(Undelivered, state.Kept(Undelivered).Set(order->id, true));
	});
	return isStored ? order : std::nullopt;
}

/// The id of the order, where the game has chosen one.
std::string OrderIn(const Request &call) {
	if (Stores::PaysByOrder()) return call.Text(1);
	return Stores::Is({"OPPO"}) ? Split(call.Text(0), "|").back() : "";
}

void Refuse(const Request &call) { call.Answer("SetIsFailPaying", Word(NoPaymentHere)); }

void Pay(const Request &call) {
	std::string productID = Split(call.Text(0), "|").front();
	auto product = Service::Product::Find(productID);
	bool wouldDeliver = Stores::PaysByOrder() || Stores::HasStoreLogin();
	if (call.IsRefused() || !wouldDeliver || !product || !User()) return Refuse(call);
	PracticePaymentPanel::Ask(product->shopType, product->shopID, product->price, [=](bool isAgreed) {
		if (!isAgreed) return call.Answer("SetIsEndPaying");
		if (!Stores::PaysByOrder()) Open<LoadingPanel>(); // the game waits for its store again
		auto order = TakeMoney(productID, OrderIn(call));
		order ? call.Reply([=] { Report(*order); }) : Refuse(call);
	});
}

/// Those of the player who is logged in.
std::vector<Order> UndeliveredOrders() {
	std::vector<Order> orders;
	if (!Service::IsRunning()) return orders;
	Service::Change([&, user = User()](Service::State &state) {
		Json ids = state.Kept(Undelivered);
		for (const auto &[id, _] : ids.Members())
			if (auto order = Service::Orders::Find(state, id); order && order->user == user) orders.push_back(*order);
	});
	return orders;
}

/// Which they are is looked up when the answer is due: the game may have dealt with some meanwhile.
void ForUndelivered(const Request &call, std::function<void(const Order &)> tell) {
	if (call.IsRefused()) return;
	call.Reply([tell] { std::ranges::for_each(UndeliveredOrders(), tell); });
}

void ReportUndelivered(const Request &call) { ForUndelivered(call, Report); }

void AskForPrices(const Request &call) {
	ForUndelivered(call, [](const Order &order) { (*Host::Messages)("GetShopPrice", order.productID); });
}

void ReportOfPrice(const Request &call) {
	ForUndelivered(call, [price = ToInt(call.Text(0))](const Order &order) {
		if (order.price == price) Report(order);
	});
}

void TellOfUndelivered(const Request &call) {
	if (!UndeliveredOrders().empty()) call.Answer("FindReissueShopCallBack");
}

void Finish(const Request &call) {
	if (!Service::IsRunning() || call.IsRefused()) return;
	Service::Change([&](Service::State &state) {
		if (Json ids = state.Kept(Undelivered); ids.Erase(call.Text(0))) state.Keep(Undelivered, ids);
	});
}

const bool paymentsServed = DeskHost::Serve({
    {"Pay", Pay},
    {"doPay", Pay},
    {"MiPay", Pay},
    {"doSdkPay", Pay},
    {"SendFinshOrder", Finish},
    {"GetMissOrder", AskForPrices},
    {"MendOrder", ReportOfPrice},
    {"FindOrder", ReportUndelivered},
    {"ResumeBuying", ReportUndelivered},
    {"ReissueShop", ReportUndelivered},
    {"CheckLoseOrder", ReportUndelivered},
    {"FindReissueShop", TellOfUndelivered},
});

} // namespace
