#pragma once

#include "engine/base/Report.h"

#include <algorithm>
#include <functional>
#include <memory>
#include <vector>

/// An event that others listen to. A handler may be added several times, may add and remove handlers
/// (itself too) while it runs, and ends alone when it throws. A copy of a signal starts without handlers,
/// so a cloned widget is bound anew.
template<class... Args>
class Signal {
public:
	using Handler = std::function<void(Args...)>;

	Signal() = default;
	Signal(const Signal &) {}
	Signal &operator=(const Signal &) { return *this; }

	/// Adds a handler; the number returned takes it away again.
	int Add(Handler handler) {
		auto next = handlers ? std::make_shared<List>(*handlers) : std::make_shared<List>();
		next->push_back({++lastId, std::move(handler)});
		handlers = std::move(next);
		return lastId;
	}
	/// Puts this handler in the place of all others.
	int Set(Handler handler) {
		Clear();
		return Add(std::move(handler));
	}
	void Remove(int id) {
		if (!handlers) return;
		auto next = std::make_shared<List>(*handlers);
		std::erase_if(*next, [id](const Entry &entry) { return entry.id == id; });
		handlers = std::move(next);
	}
	void Clear() { handlers.reset(); }
	bool Empty() const { return !handlers || handlers->empty(); }

	/// Calls the handlers that were there when the call began, in the order in which they were added.
	void operator()(Args... args) const {
		auto now = handlers;
		if (!now) return;
		for (const Entry &entry : *now) Guarded("event handler", [&] { entry.handler(args...); });
	}

private:
	struct Entry {
		int id;
		Handler handler;
	};
	using List = std::vector<Entry>;
	std::shared_ptr<const List> handlers;
	int lastId = 0;
};
