#pragma once

#include <string>

// The address of a campaign's web page, as the market's screens open it. `extraFields` follow the
// id, each as "&name=value".
std::string campaignPageAddress(int id, const std::string& extraFields = {});
