/*
 * Looks for a running interface with an IPv4 or IPv6 address other than loopback, unless Pretend
 * has set the answer.
 */
#include "engine/net/Network.h"

#include "engine/base/Global.h"

#include <ifaddrs.h>
#include <memory>
#include <net/if.h>
#include <optional>

static Global<std::optional<bool>> pretended;

void Network::Pretend(bool reachable) { pretended = reachable; }

// An optional without a value does not equal false, so only Pretend(false) cuts the network.
bool Network::IsCut() { return *pretended == false; }

bool Network::Reachable() {
	if (*pretended) return **pretended;
	ifaddrs *list = nullptr;
	if (getifaddrs(&list) != 0) return false;
	std::unique_ptr<ifaddrs, decltype(&freeifaddrs)> owned(list, freeifaddrs);
	for (ifaddrs *one = list; one; one = one->ifa_next) {
		bool isUp = (one->ifa_flags & IFF_RUNNING) && !(one->ifa_flags & IFF_LOOPBACK);
		// An interface may come without an address.
		if (isUp && one->ifa_addr && (one->ifa_addr->sa_family == AF_INET || one->ifa_addr->sa_family == AF_INET6))
			return true;
	}
	return false;
}
