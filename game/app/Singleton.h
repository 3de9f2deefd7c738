#pragma once

#include "engine/base/Global.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Panel.h"

#include <atomic>
#include <memory>
#include <mutex>

/// The three kinds of classes with one instance. All are reached the same way: `AreaData::Instance->Clear()`.

/// A screen or a part of one: the one that came alive last. Reads as none once that is gone, so ask first:
/// `if (PeakPVPPanel::Instance)`. A deriving class with a Created of its own calls this one first.
template<class T> class Singleton_Simple : public Panel {
public:
	static inline Global<Ref<T>> Instance;
	void Created() override { Instance = static_cast<T *>(this); }
};

/// Plain data, made at its first use from whatever thread.
template<class T> class Singleton_Normal {
public:
	struct Access {
		T *operator->() const { return &**this; }
		T &operator*() const;
	};
	static constexpr Access Instance{};

private:
	struct Holder {
		std::recursive_mutex lock;
		std::unique_ptr<T> owned;
		std::atomic<T *> made = nullptr;
	};
	static inline Global<Holder> holder;
};

/// A component that stands by itself in the scene: found there or made at its first use. A second one that comes
/// alive removes itself. A deriving class with a Created of its own calls this one first.
template<class T> class Singleton : public Component {
public:
	struct Access {
		T *operator->() const { return &**this; }
		T &operator*() const;
	};
	static constexpr Access Instance{};
	void Created() override {
		if (!instance) instance = static_cast<T *>(this);
		if (&**instance != this) node->Drop(*this);
	}

private:
	static inline Global<Ref<T>> instance;
};

template<class T> T &Singleton_Normal<T>::Access::operator*() const {
	if (T *made = holder->made) return *made;
	std::lock_guard lock(holder->lock);
	if (!holder->owned) {
		holder->owned = std::make_unique<T>();
		holder->made = holder->owned.get();
	}
	return *holder->owned;
}

template<class T> T &Singleton<T>::Access::operator*() const {
	if (!instance) {
		std::string name = ReadableName(typeid(T));
		Scene::Root()->AddChild(name.substr(name.rfind(':') + 1) + " Singleton")->template Add<T>();
	}
	return **instance;
}
