#include "service/payments/Orders.h"

#include "engine/base/DateTime.h"
#include "service/payments/Diamonds.h"
#include "service/payments/Product.h"

namespace Service {

namespace {

/// `paid` is the time of the payment.
constexpr const char *OrderTables = R"(
	CREATE TABLE IF NOT EXISTS orders (
		id TEXT PRIMARY KEY, user INTEGER NOT NULL, product TEXT NOT NULL, price INTEGER NOT NULL, paid INTEGER))";

constexpr int NotSold = 10801, NoSuchOrder = 10802, NotPaidYet = 10807;

Order Read(const Json &row) {
	return {row["id"].AsText(), row["user"].Int64(), row["product"].AsText(), row["price"].Int(),
	        !row["paid"].IsNull()};
}

Json MakeForWeChat(Call &call) {
	auto order = Orders::Make(call.state, call.user, call.body["productID"].AsText());
	if (!order) return Answer(NotSold);
	return Answer(Code::Done)
	    .Set("body", Json::Object().Set("out_trade_no", order->id).Set("orderInfo", order->productID));
}

/// Every store names its order in a member of its own, in the clear or enciphered.
std::string Named(const Call &call, std::initializer_list<const char *> members) {
	for (const Json *object : {&call.body, &call.data})
		for (const char *member : members)
			if (object->Has(member)) return (*object)[member].AsText();
	return {};
}

Json Confirm(Call &call) {
	auto order = Orders::Find(call.state, Named(call, {"transactionID", "out_trade_no", "orderNumbe"}));
	if (!order || order->user != call.user || order->productID != Named(call, {"productID"}))
		return Answer(NoSuchOrder);
	if (!order->isPaid) return Answer(NotPaidYet);
	Json data =
	    Json::Object().Set("transactionID", order->id).Set("diamonds", Diamonds::Balance(call.state, call.user));
	Json answer = Answer(Code::Done).Set("data", data);
	for (const Feature *feature : Feature::All())
		if (feature->confirmed) feature->confirmed(call, *order, answer);
	return answer;
}

/// In hundredths, since the month began on the game's calendar.
Json TellMonthsSum(Call &call) {
	DateTime today = DateTime::From(double((call.state.Now() + Zone) / Second));
	int64_t since = DateTime{today.year, today.month}.Seconds() * Second - Zone;
	Json sum = call.state.store.Value("SELECT sum(price) FROM orders WHERE user = ? AND paid >= ?", {call.user, since});
	return Answer(Code::Done).Set("money", sum.Int64() * 100);
}

const Added orders({
    .tables = OrderTables,
    .setBack = {"UPDATE orders SET paid = ?1 WHERE paid > ?1"},
    .routes = {{"/pay/wxPay", MakeForWeChat},
               {"/pay/wxPayQuery", Confirm, Packed},
               {"/pay/huaweiPay", Confirm, Packed},
               {"/pay/payHuaweiHarmony", Confirm, Packed},
               {"/pay/honorPay", Confirm, Packed},
               {"/pay/vivoPay", Confirm, Packed},
               {"/pay/oppoPay", Confirm, Packed},
               {"/pay/xmPay", Confirm, Packed},
               {"/pay/iosPay", Confirm, Packed},
               {"/user/getMonRecharge", TellMonthsSum}},
});

} // namespace

std::optional<Order> Orders::Make(State &state, int64_t user, const std::string &productID, std::string id) {
	auto product = Product::Find(productID);
	if (id.empty()) id = state.Secret();
	if (!product || Find(state, id)) return {};
	state.store.Run("INSERT INTO orders VALUES (?, ?, ?, ?, NULL)", {id, user, productID, product->price});
	return Find(state, id);
}

std::optional<Order> Orders::Find(State &state, const std::string &id) {
	Json row = state.store.Row("SELECT * FROM orders WHERE id = ?", {id});
	return row.IsNull() ? std::nullopt : std::optional(Read(row));
}

bool Orders::MarkPaid(State &state, const std::string &id) {
	bool isNew = state.store.Run("UPDATE orders SET paid = ? WHERE id = ? AND paid IS NULL", {state.Now(), id}) > 0;
	auto order = Find(state, id);
	for (const Feature *feature : Feature::All())
		if (isNew && feature->paid) feature->paid(state, *order);
	return order.has_value();
}

std::vector<Order> Orders::PaidBy(State &state, int64_t user) {
	std::vector<Order> paid;
	for (const Json &row :
	     state.store.Rows("SELECT * FROM orders WHERE user = ? AND paid IS NOT NULL ORDER BY paid, rowid", {user}))
		paid.push_back(Read(row));
	return paid;
}

} // namespace Service
