#pragma once

#include "engine/ui/Button.h"
#include "game/home/invasion/rules/InvasionRecords.h"
#include "game/ui/ListenMouseClick.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/dialogs/Dialog.h"

/// Base of the invasion's dialogs: "Ret" closes it, and its buttons work only when the tutorial lets them.
template<class T> class InvasionDialog : public Dialog<T> {
public:
	void Created() override { Bind("Ret", &T::OnClose); }
	void OnClose() { LoadPanel::ClosePanel(this->node); }

protected:
	template<class Handler> void Bind(std::string_view path, Handler handler) { Bind(this->At(path), handler); }
	/// Takes the place of an earlier handler.
	template<class Handler> void Bind(NodeRef button, Handler handler) {
		button->Find<Button>("")->click.Set([self = static_cast<T *>(this), handler] {
			if (!ListenMouseClick::GetButtonIsCanClick()) return;
			if constexpr (std::is_member_function_pointer_v<Handler>)
				(self->*handler)();
			else
				(void)self, handler();
		});
	}
};
