#pragma once

#include "game/ui/ListenMouseClick.h"
#include "game/ui/dialogs/Dialog.h"

/// A small dialog that offers something for an advert: `T::OnClickViewAd` takes the offer, `OnClose` leaves it.
template<class T> class AdvertOffer : public Dialog<T> {
public:
	void Created() override {
		Bind("ViewAd", &T::OnClickViewAd);
		Bind("Ret", &T::OnClose);
	}
	void OnClose() { LoadPanel::ClosePanel(this->node); }

protected:
	void Bind(std::string_view path, void (T::*handler)()) {
		this->OnClick(path, [self = static_cast<T *>(this), handler] {
			if (ListenMouseClick::GetButtonIsCanClick()) (self->*handler)();
		});
	}
};
