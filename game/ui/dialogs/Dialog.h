#pragma once

#include "engine/base/Global.h"
#include "engine/ui/Panel.h"
#include "game/ui/LoadPanel.h"

#include <functional>
#include <initializer_list>

/// Base of the shared dialogs. There is one of each at the most, reached as `SmallHintPanel::Me` from the call that
/// opens it to the one that closes it.
template<class T, class Base = Panel> class Dialog : public Base {
public:
	static inline Global<Ref<T>> Me;
	void Shown() override {
		Base::Shown();
		Me = static_cast<T *>(this);
	}
	void Hidden() override {
		Base::Hidden();
		if (*Me == static_cast<T *>(this)) Me = nullptr;
	}
};

/// For dialogs that call back and then close. The callback may fill the same dialog again, which then has to stay open.
class Answering {
protected:
	/// Every operation that fills the dialog begins with this.
	void BeginFilling() { fillings++; }
	/// Calls back; an empty callback is skipped. Whether the dialog may close then.
	bool Answer(std::initializer_list<std::function<void()>> callbacks);

private:
	int fillings = 0;
};
