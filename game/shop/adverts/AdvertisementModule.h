#pragma once

/// What adverts give.
class AdvertisementModule {
public:
	/// Brings the owl back when its time has come.
	static void UpdateOwl() {}
	/// The reward of chapter 2 for those who have watched enough.
	static void HandOutChapter2AttribReward() {}
};
