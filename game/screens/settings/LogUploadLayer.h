// The player sends log files to the game's makers: those that he ticks, one after the other. What he ticks further down
// meanwhile goes along.
#pragma once

#include "engine/ui/ListView.h"
#include "game/screens/settings/LogItem.h"
#include "game/shell/screens/UIBaseLayer.h"

namespace game {

class LogUploadLayer : public UIBaseLayer {
public:
    LogUploadLayer();

private:
    void Start() override;
    void OnLogUploadBtnClick();
    void UpLoadNext();
    void DoUploadLog(const std::string& name);
    void OnUploadTimeout();
    void OnCloseLayer();

    void SetUploading(bool uploading);

    engine::ListView* m_list = nullptr;
    engine::Node* m_btnUpload = nullptr;
    std::vector<std::string> m_files;  // each has a row
    std::vector<engine::Own<LogItem>> m_rows;
    std::size_t m_next = 0;  // rows before this one are done
    int m_run = 0;           // an answer to an earlier one means nothing to this
    bool m_isUploading = false;
    bool m_isHiding = false;  // he has asked to close it
};

}  // namespace game
