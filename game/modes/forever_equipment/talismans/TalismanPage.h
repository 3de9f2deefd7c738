#pragma once

#include "engine/ui/Panel.h"

struct TalismanInfo;

/// The page of talismans: all there are, the two that the hero wears, and how each is made and advanced of its shards.
class TalismanPage : public Panel {
public:
	std::function<void()> changed; ///< shards were spent
	void InitTalisman();

	void Created() override;

private:
	void InitTalismanLeft();
	void InitTalismanRight();
	void OnClickItem(int id);
	void InitInfoPanel();
	void OnClickAdvance();
	void OnClickSlot(int index);
	void OnClickSwitch(int index);
	void PutOn(int id, int index);

	void OnBeginDrag(int id);
	void OnDrag(Vec2 position);
	void OnEndDrag(int id, Vec2 position);

	int ClickItemID = 0; ///< whose information is shown
	NodeRef tmp_Go;      ///< what follows the finger
};
