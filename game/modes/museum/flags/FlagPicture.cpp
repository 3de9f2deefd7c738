/*
 * Hangs a flag's picture under a given node and dresses it from the flag's row: cloth, pattern and
 * stars. The child named "Flag" is reused by later calls, so showing another flag there changes
 * that picture instead of stacking a second one.
 */
#include "game/modes/museum/flags/FlagPicture.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "engine/ui/Layouts.h"
#include "game/app/media/LoadSprite.h"
#include "game/modes/museum/flags/MuseumFlag.h"
#include "tables/museum_flag.h"

#include <algorithm>

namespace Museum {

COMPONENT_NAME(FlagPicture)

Ref<FlagPicture> FlagPicture::Show(const NodeRef &place, const MuseumFlag *flag) {
	const CSV::museum_flag *row = flag ? flag->Row() : nullptr;
	NodeRef picture = place->Child("Flag");
	if (!row) {
		if (picture) picture->Show(false);
		return {};
	}
	if (!picture) {
		picture = Layouts::Make("UIPanel/FlagPicture", place);
		if (!picture) return {};
		picture->name = "Flag";
	}
	picture->Show(true);
	Vec2 room = place->Size(), size = picture->Size();
	// The smaller ratio keeps the proportions and fits both ways: room 300 by 100 for a picture of
	// 150 by 100 gives min(2, 1) = 1.
	float fit = std::min(room.x / size.x, room.y / size.y);
	picture->scale = {fit, fit, 1};
	picture->Find<Image>("Cloth")->sprite =
	    LoadSprite::GetMuseumPic(Format("Flag_{0}_{1}", flag->flagType, row->advance()));
	picture->At("Pattern")->Show(flag->selectPattern > 0);
	if (flag->selectPattern > 0)
		picture->Find<Image>("Pattern")->sprite = LoadSprite::GetMuseumPic("Pattern_" + AsText(flag->selectPattern));
	// Sets the stars both ways, since a reused picture may still show those of a higher level.
	for (int star = 1; star <= MuseumFlag::StarCount; star++)
		picture->At("Star/" + AsText(star))->Show(star <= row->lv());
	return picture->Get<FlagPicture>();
}

void FlagPicture::SetColor(Color color) {
	for (const Ref<Image> &image : node->All<Image>()) image->color = color;
}

}
