#pragma once

#include "engine/base/Global.h"
#include "engine/scene/Component.h"
#include "game/app/NotYet.h"

#include <string>
#include <string_view>

/// What all stores' components have in common. The app root carries the one of this build's store.
template<class T> class Channel : public Component {
public:
	static inline Global<Ref<T>> Me;
	void Created() override { Me = static_cast<T *>(this); }
};

// …BuyCallBack takes the store's answer to a purchase, checks it with the game service and delivers the goods.

class Android_Oppo : public Channel<Android_Oppo> {
public:
	/// Tells the host who was logged in, and asks it for the purchase that was in progress.
	void GetLoginID() { NotYet(); }
	void FindOrder() { NotYet(); }
	void OppoBuyCallBack(const std::string &message) { NotYet(); }
};
class Android_Vivo : public Channel<Android_Vivo> {
public:
	/// Asks the host whether the game was opened from the store's game centre.
	void GetIsStartFromGameCenter() { NotYet(); }
	void VIVOBuyCallBack(const std::string &message) { NotYet(); }
	/// Asks the host for purchases that were never delivered.
	void GetMissOrder() { NotYet(); }
};
class Android_MI : public Channel<Android_MI> {
public:
	void MIBuyCallBack(const std::string &message) { NotYet(); }
};
class Android_YYB : public Channel<Android_YYB> {
public:
	void LogInQQ() { NotYet(); }
	void LogINWX() { NotYet(); }
	/// Asks the host for a login that is already there.
	void GetIsLogIN() { NotYet(); }
};
class Android_360 : public Channel<Android_360> {};
class Android_Baidu : public Channel<Android_Baidu> {};
class Android_UCSA : public Channel<Android_UCSA> {};
class Android_Huawei : public Channel<Android_Huawei> {
public:
	/// Asks the host for purchases that were interrupted, for the shape of the screen, and for goods to be given again.
	void ResumeBuying() { NotYet(); }
	void GetIshasNotch() { NotYet(); }
	void FindReissueShop() { NotYet(); }
	void HuaweiBuyCallBack(const std::string &message) { NotYet(); }
};
class Android_Honor : public Channel<Android_Honor> {
public:
	void HonorBuyCallBack(const std::string &message) { NotYet(); }
	/// Asks the host for purchases that were never delivered.
	void CheckLoseOrder() { NotYet(); }
};

/// The component of a store, by its name; none for those that need none.
const ComponentType *FindChannel(std::string_view platform);
/// Shows the store's own exit dialog, if it has one. False where the game has to ask itself.
bool ExitThroughChannel(std::string_view platform);
