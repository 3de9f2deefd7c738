/*
 * Shows a picture and passes its file name to SharingModule when the save button is tapped.
 */
#include "game/shop/sharing/pictures/ShareImagePanel.h"

#include "engine/ui/Image.h"
#include "game/shop/sharing/SharingModule.h"
#include "game/ui/LoadPanel.h"

COMPONENT_NAME(ShareImagePanel)

void ShareImagePanel::Created() {
	Singleton_Simple::Created();
	OnClick("Down/Local", [this] { SharingModule::SaveToPhoto(filePath); });
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
}

void ShareImagePanel::Init(std::shared_ptr<const Sprite> picture, std::string file) {
	// The image below gets a bare pointer, so this member has to keep the sprite alive.
	sprite = std::move(picture);
	filePath = std::move(file);
	Find<Image>("ShareImage/Image")->sprite = sprite.get();
}
