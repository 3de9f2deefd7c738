#pragma once

#include "game/items/costs/Costs.h"
#include "game/modes/forever_equipment/ArtifactModule.h"
#include "game/ui/dialogs/Dialog.h"

/// All artifacts, by kind: what each can do, and the next step that makes it better.
class ArtifactPanel : public Dialog<ArtifactPanel> {
public:
	void Init();
	/// With that artifact chosen.
	void Init(int id);

	void Created() override;

	/// The artifacts in the order in which they are listed: owned ones first, then by colour and stars.
	static std::vector<const CSV::artifact_def *> Listed(int tag);
	/// What an artifact does at a level, line by line; a level below 0 stands for one that nobody owns.
	static std::string GetEffectDesc(const CSV::artifact_def &row, int Lv, int Advance);

private:
	void InitLeft(bool scrolls);
	void InitRight();
	void OnClickTags(int tag);
	void OnClickItem(int id);
	void OnClickInfoBtn();
	void OnClickLvUpBtn();
	void InitLvUpUI();
	void OnClickCommonProp();
	void OnClickLvUpUITrueBtn();
	void OnClose();
	const CSV::artifact_def *Row() const;
	std::string StepName() const;
	/// How many of these shards the next star of the shown artifact may take besides its own.
	int Spare(const CSV::artifact_def &shards) const;
	Costs ChosenShards() const;

	int ClickArtifactID = 0;
	int ClickTags = 1; ///< 1 shows all kinds, 2 to 5 one
	Costs common;      ///< shards that the player has chosen for a star, until he has made it
};
