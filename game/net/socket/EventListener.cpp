#include "game/net/socket/EventListener.h"

#include "engine/base/Report.h"

#include <algorithm>

namespace NetServices {

static EventCode EventOf(const Json &push) { return EventCode(push["eventType"].Int(-1)); }

static void Call(Callback callback, const Json &push) {
	Guarded("a push of the game server", [&] { callback(push); });
}

void EventListener::Add(EventCode code, Callback callback) {
	if (callback) onEventCallbackDic.try_emplace(code, std::move(callback));
}

void EventListener::Remove(EventCode code) {
	onEventCallbackDic.erase(code);
	std::erase_if(eventData, [code](const Json &push) { return EventOf(push) == code; });
}

void EventListener::TellAll(const Json &push) const {
	for (const auto &[code, callback] : std::map(onEventCallbackDic)) Call(callback, push);
}

void EventListener::Queue(const Json &push) {
	if (onEventCallbackDic.contains(EventOf(push))) eventData.push_back(push);
}

void EventListener::HandOut() {
	std::vector<Json> pushes = std::exchange(eventData, {});
	std::ranges::stable_sort(pushes, {},
	                         [](const Json &push) { return std::pair(push.Has("ot"), push["ot"].Int64()); });
	for (const Json &push : pushes)
		if (auto listener = onEventCallbackDic.find(EventOf(push)); listener != onEventCallbackDic.end())
			Call(listener->second, push);
}

} // namespace NetServices
