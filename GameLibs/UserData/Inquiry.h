#pragma once

#include "GameLibs/Core/HttpConnection.h"

// An inquiry to the support: the server registers it, then the device's browser opens its form.
class Inquiry
{
public:
    // `fields` are added to the request, each "&name=value".
    void begin(const std::string& fields = {});
    // Poll once a frame: true when the form is open, or the server has declined the inquiry.
    bool check();

private:
    Exchange _registration{{.path = "/inquiry/regist.php",
                            .tag = "_Inquiry_",
                            .reply = Content::values(2),
                            .awaited = false,
                            .acts = true}};
};
