#pragma once

#include "engine/ui/Panel.h"

class Image;

/// Brings an item on the invasion's map to life: it waddles when it walks, flinches when it is hurt, and leaves a puff
/// of dust when it is driven off. It only watches the item's widgets, so no outcome depends on it.
class UnitLooks : public Panel {
public:
	bool hidesFullBar = false; ///< a row of whole walls needs no row of bars
	FIELDS(hidesFullBar)

	void Created() override;
	void LateFrame() override;

private:
	void Waddle();
	void Flinch();
	void Puff();

	NodeRef picture, bar;
	Ref<Image> life, puff;
	Vec2 lastPlace;
	float lastLife = 0, walked = 0, flinch = 0, puffed = 0;
};
