#pragma once

#include "engine/ui/Panel.h"

/// What stands at home for other features: the defence tower, the egg, the owl, the boards, gates and huts. Each shows
/// how things are there, one a frame in turn; YardDoors has what a tap on it opens.
class YardObjects : public Panel {
public:
	void UpdateEggImage();
	void SetArtifactRedPoint();
	void InitBillboardSkin();
	void ShowDeadTombstone(bool isShow);

	void Created() override;
	void FirstFrame() override;
	void Frame() override;

private:
	void SetInvasionCountdown();
	void UpdateOwl();
	void UpdateDefendState();
	void UpdateHuts();
	void UpdateEggState();
	void UpdateLostLand();
	void SetScienceRedState();
	void UpdateNewFight();
	void UpdatePeakPVP();
	void InitPVPRank();
	void ShowTree();
	void OnClickTree();
	void OnClickBillboardSwitch();

	void Show(const std::string &object, bool isThere, bool hasNews);
	void SetPicture(std::string_view object, const struct Sprite *sprite);
	void SetBar(const std::string &object, float share, std::string text);

	using Update = void (YardObjects::*)();
	static const Update Updates[];
	size_t nextUpdate = 0;
	float peakPVPTimer = 0;        ///< seconds since the tournament was last asked
	bool hasAskedForNames = false; ///< on the arena's board, in a language that was chosen since they came
};
