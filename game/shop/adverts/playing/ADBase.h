#pragma once

#include <functional>
#include <string_view>

struct AdViewInfo;

/// One way of playing adverts, and what follows their answers whichever way it is. The state "0" is a success.
class ADBase {
public:
	virtual ~ADBase() = default;

	virtual void InitAd() = 0;
	virtual void LoadAd() = 0;
	virtual void ShowAd(std::function<void()> watched) = 0;
	virtual bool AdIsReady() const;

	void LoadAdEnd(std::string_view State);
	void AdClose();
	void AdFinish(std::string_view State);

protected:
	static constexpr std::string_view Success = "0";
	static AdViewInfo &View();

	std::function<void()> ShowEndCallback;

private:
	void ShowADSuccedaneum();
	/// No advert is at hand, so the world's clock asks for the next.
	static void Forget();
};
