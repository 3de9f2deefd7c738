#pragma once

#include "game/ui/dialogs/Dialog.h"

class Json;

namespace Museum {

/// Finds players by a part of their names. As long as nobody is sought, it offers some.
class MuseumSearchPanel : public Dialog<MuseumSearchPanel> {
public:
	void Created() override;

private:
	void OnClickSearch();
	void OnClickMuseumRecommend();
	void Init(const Json &searchData);
};

}
