/*
 * Gathers facts about a Linux machine from /proc, /sys, the environment and system calls. A file
 * that cannot be read leaves its fact empty, so Describe gives the same keys everywhere.
 */
#include "engine/Device.h"

#include "engine/base/Texts.h"

#include <cstdlib>
#include <fstream>
#include <functional>
#include <sys/utsname.h>
#include <thread>
#include <unistd.h>

static std::string FirstLine(const char *file) {
	std::string line;
	std::ifstream stream(file);
	std::getline(stream, line);
	return line;
}

static std::string Processor() {
	std::ifstream stream("/proc/cpuinfo");
	// Each processor has an entry of its own; the first one stands for all.
	for (std::string line; std::getline(stream, line);)
		if (line.starts_with("model name")) return std::string(Trim(line.substr(line.find(':') + 1)));
	return {};
}

/// The same for every run on this machine, and useless for finding the machine itself.
static std::string Identifier() {
	std::string id = FirstLine("/etc/machine-id");
	// Without an id the answer stays empty, as the prefix alone would hash to the same value on
	// all such machines.
	return id.empty() ? id : AsText(uint64_t(std::hash<std::string>()("Keldmoor " + id)));
}

std::string Device::Language() {
	std::string locale;
	for (const char *variable : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
		const char *value = std::getenv(variable);
		// The first variable that is set and not empty decides.
		if (locale.empty() && value) locale = value;
	}
	// de_DE.UTF-8 gives de; a locale without any of these marks, such as C, stays whole.
	if (!locale.starts_with("zh")) return locale.substr(0, locale.find_first_of("_.@"));
	for (const char *region : {"TW", "HK", "MO", "Hant"})
		if (locale.find(region) != std::string::npos) return "ChineseTraditional";
	return "ChineseSimplified";
}

Json Device::Describe() {
	utsname system{};
	uname(&system);
	Json facts = Json::Object();
	facts.Set("DeviceModel", FirstLine("/sys/devices/virtual/dmi/id/product_name"));
	facts.Set("OperatingSystem", Format("{0} {1}", system.sysname, system.release));
	facts.Set("ProcessorType", Processor());
	facts.Set("ProcessorCount", int(std::thread::hardware_concurrency()));
	// In MiB. Dividing the pages first keeps the product small: 4194304 pages of 4096 bytes give
	// 4096, then 16777216, then 16384.
	facts.Set("SystemMemorySize", int(sysconf(_SC_PHYS_PAGES) / 1024 * sysconf(_SC_PAGE_SIZE) / 1024));
	facts.Set("GraphicsMemorySize", 0);
	facts.Set("GraphicsDeviceName", "");
	facts.Set("GraphicsDeviceVendor", "");
	facts.Set("GraphicsDeviceID", 0);
	facts.Set("GraphicsDeviceVendorID", 0);
	facts.Set("GraphicsDeviceVersion", "");
	facts.Set("GraphicsShaderLevel", 0);
	facts.Set("SupportsShadows", false);
	facts.Set("SupportedRenderTargetCount", 1);
	facts.Set("DeviceUniqueIdentifier", Identifier());
	facts.Set("DeviceName", std::string(system.nodename));
	for (const char *sensor :
	     {"SupportsAccelerometer", "SupportsGyroscope", "SupportsLocationService", "SupportsVibration"})
		facts.Set(sensor, false);
	facts.Set("DeviceType", "Desktop");
	return facts;
}
