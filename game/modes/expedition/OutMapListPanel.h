#pragma once

#include "game/ui/dialogs/Dialog.h"

struct OutMapData;

/// The maps of expeditions: how often they can be entered today, the way there, and the quick trip for one that has
/// been explored.
class OutMapListPanel : public Dialog<OutMapListPanel> {
public:
	void Created() override;
	void Frame() override;

private:
	enum MapListType { Normal, MoppingUp };

	void InitList();
	void AddItem(int mapID);
	bool IsQuickTrip(int mapID) const;
	void OnClickMoppingUpBtn();
	void OnClickMoppingUp(int mapID);
	void OnClickGo(int mapID);
	void OnClickHelp(int mapID);
	void OfferVIP();

	MapListType mapListType = Normal;
	OrderedMap<int, NodeRef> mapDic;
};
