#pragma once

#include "engine/base/Global.h"
#include "game/host/HostListener.h"
#include "game/login/payment/ProductID.h"

#include <string>
#include <string_view>

class Json;

/// The bridge to a store: it turns the game's wishes into calls of the host, and the host's messages into the game's
/// deeds. The app root carries the one of this build's store. What concerns paying stands in ChannelPayments.cpp.
class StoreChannel : public HostListener {
public:
	using Callback = std::function<void(const Json &answer)>;
	static Global<Ref<StoreChannel>> Current;

	virtual void Login() {}
	/// Has the game service confirm the store's login.
	virtual void LoginVerify(Callback) {}
	/// False where the game begins no payment.
	virtual bool HostBuy(ProductID) { return false; }
	/// Takes the store's report of a payment, a new one or one that the device has remembered.
	virtual void BuyCallBack(const std::string &message) {}

protected:
	/// Takes the message of that name as that report.
	void HearPayments(const char *name);
};

template<class T> class Channel : public StoreChannel {
public:
	static inline Global<Ref<T>> Me;
	void Shown() override {
		Me = static_cast<T *>(this);
		Current = Ref<StoreChannel>(this);
	}
};

class Android_Vivo : public Channel<Android_Vivo> {
public:
	void Created() override;
	void Login() override;
	void LoginVerify(Callback callback) override;
	bool HostBuy(ProductID product) override;
	void BuyCallBack(const std::string &message) override;
	/// Asks the host for purchases that were never delivered.
	void GetMissOrder();
	/// Asks the host whether the game was opened from the store's game centre.
	void GetIsStartFromGameCenter();
	void JumpToVivoGameCenter();
};

class Android_Oppo : public Channel<Android_Oppo> {
public:
	void Created() override { HearPayments("OppoBuyCallBack"); }
	void Login() override;
	void LoginVerify(Callback callback) override;
	bool HostBuy(ProductID product) override;
	void BuyCallBack(const std::string &message) override;
	/// Tells the host who was logged in, and asks it for the purchase that was in progress.
	void GetLoginID();
	void FindOrder();
};

class Android_MI : public Channel<Android_MI> {
public:
	void Created() override { HearPayments("MIBuyCallBack"); }
	void Login() override;
	void LoginVerify(Callback callback) override;
	bool HostBuy(ProductID product) override;
	void BuyCallBack(const std::string &message) override;
};

class Android_Huawei : public Channel<Android_Huawei> {
public:
	void Created() override;
	void Login() override;
	void LoginVerify(Callback callback) override;
	bool HostBuy(ProductID product) override;
	void BuyCallBack(const std::string &message) override;
	/// Ask the host for purchases that were interrupted, for goods to be given again, and whether there are such.
	void ResumeBuying();
	void ReissueShop();
	void FindReissueShop();
	void GetIshasNotch();
};

/// Its host begins logins and payments by itself.
class Android_HuaweiHarmony : public Channel<Android_HuaweiHarmony> {
public:
	void Created() override { HearPayments("HarmonyBuyCallBack"); }
	void BuyCallBack(const std::string &message) override;
};

class Android_Honor : public Channel<Android_Honor> {
public:
	void Created() override { HearPayments("HonorBuyCallBack"); }
	void Login() override;
	void LoginVerify(Callback callback) override;
	bool HostBuy(ProductID product) override;
	void BuyCallBack(const std::string &message) override;
	/// Asks the host for purchases that were never delivered.
	void CheckLoseOrder();
};

// No service checks the payments of the following stores, so nothing is delivered for their reports.

/// Tencent's store, whose QQ and WeChat logins stand on the title.
class Android_YYB : public Channel<Android_YYB> {
public:
	bool IsPay = false; ///< the host has a payment and has not answered yet

	void Created() override;
	bool HostBuy(ProductID product) override;
	void LogInQQ();
	void LogINWX();
	/// Asks the host for a login that is already there.
	void GetIsLogIN();
};

class Android_360 : public Channel<Android_360> {
public:
	void Created() override;
	bool HostBuy(ProductID product) override;
};

class Android_Baidu : public Channel<Android_Baidu> {
public:
	void Created() override;
	bool HostBuy(ProductID product) override;
};

class Android_UCSA : public Channel<Android_UCSA> {
public:
	void Created() override;
	bool HostBuy(ProductID product) override;
};

/// The component of a store, by its name; none for those that need none.
const ComponentType *FindChannel(std::string_view platform);
/// Shows the store's own exit dialog, if it has one. False where the game has to ask itself.
bool ExitThroughChannel(std::string_view platform);
