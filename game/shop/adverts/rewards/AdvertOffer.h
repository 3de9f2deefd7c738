#pragma once

#include "game/ui/dialogs/Dialog.h"

/// A small dialog that offers something for an advert: `T::OnClickViewAd` takes the offer, `OnClose` leaves it.
template<class T> class AdvertOffer : public Dialog<T> {
public:
	void Created() override {
		this->OnClick("ViewAd", &T::OnClickViewAd);
		this->OnClick("Ret", &T::OnClose);
	}
	void OnClose() { LoadPanel::ClosePanel(this->node); }
};
