#pragma once

#include "game/ui/dialogs/Dialog.h"

class Json;

namespace Museum {

/// Players whose museums are worth a visit.
class MuseumRecommendPanel : public Dialog<MuseumRecommendPanel> {
public:
	void Init(const Json &recommendMuseumUser);
	void Created() override;
};

}
