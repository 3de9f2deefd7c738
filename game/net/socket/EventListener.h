#pragma once

#include "game/net/requests/Request.h"
#include "game/net/socket/EventCode.h"

#include <map>

namespace NetServices {

/// Those who listen to one pushed route, one for each code, and the pushes that wait for them.
class EventListener {
public:
	/// One who listens already stays.
	void Add(EventCode code, Callback callback);
	void Remove(EventCode code);

	/// To all, whatever their code.
	void TellAll(const Json &push) const;
	/// For the listener of its "eventType"; without one it is dropped.
	void Queue(const Json &push);
	/// In the order of their "ot", whatever their code; those without one first.
	void HandOut();

private:
	std::map<EventCode, Callback> onEventCallbackDic;
	std::vector<Json> eventData;
};

} // namespace NetServices
