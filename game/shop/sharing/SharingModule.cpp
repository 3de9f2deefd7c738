#include "game/shop/sharing/SharingModule.h"

#include "engine/draw/Pictures.h"
#include "engine/files/Files.h"
#include "game/app/NotYet.h"
#include "game/save/GameFilePath.h"

std::string SharingModule::FileOf(const std::string &name) {
	return GameFilePath::GetShareImagePath() + "/Share_" + name + ".png";
}

void SharingModule::CreateShareImage(const std::string &Platform, const std::string &name) {
	if (!Files::MakeFolder(GameFilePath::GetShareImagePath()) || Files::Exists(FileOf(name))) return;
	NotYet(); // PasteQRCode, with the store's code
	Files::Write(FileOf(name), Pictures::Get("ShareImage/" + name)->texture->Png());
}
