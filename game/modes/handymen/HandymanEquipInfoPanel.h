#pragma once

#include "game/ui/dialogs/Dialog.h"

#include <memory>

struct Handyman;

/// Tells about one piece that helpers wear. From the list of one of them it is also put on, taken off and combined.
class HandymanEquipInfoPanel : public Dialog<HandymanEquipInfoPanel> {
public:
	enum Entry { Preview = 1, Choice, Worn };
	/// `tags` says where a piece lies that is to be chosen, as HandymanEquipPanel lists it.
	void Init(int IntoType, std::shared_ptr<Handyman> handyman, int slot, const std::string &tags, int equipID);
	/// For a piece that is only looked at.
	static void Show(int equipID);

	void Created() override;

private:
	std::string Wearer() const;
	void OnClickTrueBtn();
	void OnClickUnload();
	void OnClickSynthesize();
	void Changed(int word);

	int FuntionType = Preview, EquipIndex = 0, EquipID = 0;
	std::string EquipTags;
	std::shared_ptr<Handyman> ThisHandyman;
};
