#pragma once

/// The stores' numbers for their builds, as the host and the game service use them. Others may come too.
enum class LoginPlatformType {
	IOS = 100,
	HUAWEI,
	VIVO,
	OPPO,
	XIAOMI,
	YYB,
	TAPTAP,
	TARVIK,
	Game_3839,
	HONOR,
};
