#pragma once

#include "engine/base/Ref.h"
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
	int Add(Handler handler) { return Append({.handler = std::move(handler)}); }
	/// The same for a component that listens: it hears nothing while it is hidden, and the handler ends with it.
	/// A screen says so once, in `Created`:
	///
	///     RankLists::loaded->Add(*this, [this](int list) { Refresh(list); });
	template<class Listener>
	int Add(Listener &listener, Handler handler) {
		return Append({
		    .handler = std::move(handler),
		    .listener = &listener,
		    .hears = [](Tracked &one) { return static_cast<Listener &>(one).Active(); },
		});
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
	bool Empty() const { return !handlers || std::ranges::all_of(*handlers, &Entry::IsOver); }

	/// Calls the handlers that were there when the call began, in the order in which they were added.
	void operator()(Args... args) const {
		auto now = handlers;
		if (!now) return;
		for (const Entry &entry : *now)
			if (entry.Hears()) Guarded("event handler", [&] { entry.handler(args...); });
	}

private:
	struct Entry {
		int id = 0;
		Handler handler;
		Ref<Tracked> listener{};
		bool (*hears)(Tracked &listener) = nullptr; ///< only for a handler that belongs to one

		bool Hears() const { return !hears || (listener && hears(*listener)); }
		bool IsOver() const { return hears && !listener; }
	};
	using List = std::vector<Entry>;

	int Append(Entry entry) {
		auto next = handlers ? std::make_shared<List>(*handlers) : std::make_shared<List>();
		std::erase_if(*next, [](const Entry &old) { return old.IsOver(); });
		entry.id = ++lastId;
		next->push_back(std::move(entry));
		handlers = std::move(next);
		return lastId;
	}

	std::shared_ptr<const List> handlers;
	int lastId = 0;
};
