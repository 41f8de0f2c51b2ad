#include "online/accounts/GPGSDefines.h"

#include "engine/reflection/Reflect.h"
#include "engine/ui/JsonResource.h"

REFLECT(GPGSDefines::Row)
{
    FIELD(name);
    FIELD(id);
}

const std::vector<GPGSDefines::Row>& GPGSDefines::GetAll()
{
    static const std::vector<Row> s_Rows = [] {
        std::vector<Row> rows;
        if (!ReadJsonResource("Settings/GameService.json", rows))
            Log::Error("The game service's ids are missing: no achievement can be reported.");
        return rows;
    }();
    return s_Rows;
}
