#pragma once

#include <stdexcept>
#include <string>
#include <type_traits>
#include <typeinfo>
#include <utility>

/// Something that others may point at without owning it.
class Tracked {
public:
	Tracked() = default;
	Tracked(const Tracked &) {}
	Tracked &operator=(const Tracked &) { return *this; }
	~Tracked() {
		if (!anchor) return;
		anchor->target = nullptr;
		Release(anchor);
	}

private:
	template<class T>
	friend class Ref;
	struct Anchor {
		Tracked *target;
		unsigned holders;
	};
	static void Release(Anchor *anchor) {
		if (--anchor->holders == 0) delete anchor;
	}
	Anchor *Hold() const {
		if (!anchor) anchor = new Anchor{const_cast<Tracked *>(this), 1};
		anchor->holders++;
		return anchor;
	}
	mutable Anchor *anchor = nullptr;
};

/// A class's name as it is written in the code.
std::string ReadableName(const std::type_info &type);

/// Thrown when an empty Ref is used. It ends the callback that did so, and nothing else.
struct EmptyRef : std::runtime_error {
	explicit EmptyRef(const std::type_info &type);
};

/// Points at a node or component without owning it, and reads as empty once that is gone. For the main thread.
template<class T>
class Ref {
public:
	Ref() = default;
	Ref(std::nullptr_t) {}
	Ref(T *target) : anchor(target ? static_cast<const Tracked *>(target)->Hold() : nullptr) {}
	Ref(const Ref &other) : anchor(other.anchor) {
		if (anchor) anchor->holders++;
	}
	Ref(Ref &&other) noexcept : anchor(std::exchange(other.anchor, nullptr)) {}
	template<class U>
	Ref(const Ref<U> &other) requires std::is_convertible_v<U *, T *> : Ref(static_cast<T *>(other.Get())) {}
	Ref &operator=(Ref other) noexcept {
		std::swap(anchor, other.anchor);
		return *this;
	}
	~Ref() {
		if (anchor) Tracked::Release(anchor);
	}

	T *Get() const { return anchor && anchor->target ? static_cast<T *>(anchor->target) : nullptr; }
	explicit operator bool() const { return anchor && anchor->target; }
	T *operator->() const {
		T *target = Get();
		if (!target) throw EmptyRef(typeid(T));
		return target;
	}
	T &operator*() const { return *operator->(); }
	bool operator==(const Ref &other) const { return Get() == other.Get(); }
	bool operator==(const T *other) const { return Get() == other; }
	bool operator==(std::nullptr_t) const { return !*this; }

private:
	Tracked::Anchor *anchor = nullptr;
};
