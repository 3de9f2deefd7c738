#pragma once

#include "engine/ui/Panel.h"

namespace Museum {

class MuseumFlag;

/// A flag as it flies now: its cloth by type and stage, its pattern, and a star for each level of the stage.
class FlagPicture : public Panel {
public:
	/// Puts it into a node, as large as fits there, in the place of what flew there before; null takes that away.
	static Ref<FlagPicture> Show(const NodeRef &place, const MuseumFlag *flag);

	void SetColor(Color color);
};

}
