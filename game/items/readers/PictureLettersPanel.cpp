/*
 * Shows one picture by its number and closes on a click on its root node.
 */
#include "game/items/readers/PictureLettersPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/media/LoadSprite.h"
#include "game/save/FileSaveData.h"

COMPONENT_NAME(PictureLettersPanel)

void PictureLettersPanel::Created() {
	node->Get<Button>()->click.Add([this] { OnClose(); });
}

void PictureLettersPanel::Init(int PicId) {
	auto image = Find<Image>("Image");
	// For picture 12 and language 2 this asks for "12_2"; without such a sprite, plain 12 serves.
	// The size is taken last, as it depends on which was found.
	image->sprite = LoadSprite::GetRiddlePic(Format("{0}_{1}", PicId, FileSaveData::Me->GSystem.language));
	if (!image->sprite) image->sprite = LoadSprite::GetRiddlePic(PicId);
	image->NativeSize();
}
