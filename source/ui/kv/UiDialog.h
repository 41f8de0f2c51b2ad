#pragma once

#include "engine/Handle.h"
#include "engine/Math.h"
#include "ui/kv/UiScreen.h"

#include <functional>
#include <string_view>
#include <vector>

class Button;
class Text;

namespace kv
{
// A dialog, made from a template of content/UI/Popup and destroyed after it was hidden. UiScreenManager opens it.
class UiDialog : public UiScreen, public IAnimatable
{
    REFLECTED(UiDialog);

public:
    // The numbers of the buttons. Other templates may have their own: onClick = ButtonClick(0)
    static constexpr int BTN_BACK   = -1;  // the back key
    static constexpr int BTN_OK     = 1;
    static constexpr int BTN_CANCEL = 2;
    static constexpr int BTN_YES    = 3;
    static constexpr int BTN_NO     = 4;
    using ButtonPress               = std::function<void(int button)>;

    enum class Type { Ok, OkCancel, YesNo };
    using UiScreen::Show;
    void Show(std::string_view title, std::string_view message, Type type, ButtonPress onPress);

    // Ignores further presses, plays the closing animation, calls `onHidden`, and destroys the dialog.
    void Hide(std::function<void()> onHidden = {});

    void ButtonClick(int button);
    // Without a handler, every button closes the dialog.
    void SetOnPress(ButtonPress onPress) { m_OnPress = std::move(onPress); }
    void SetIsHiddenByBack(bool isHidden) { m_HideOnBack = isHidden; }

    // With `localize` the text is a term of the language files.
    void SetTitleText(std::string_view text, bool localize = false);
    void SetBodyText(std::string_view text, bool localize = false);
    void SetButtonText(int button, std::string_view text);  // also shows the button
    void ShowButton(int button, bool isShown);
    void ShowLoadingAnimation(bool isShown);
    void SetButtonTextBorder(int button, Vector2 offset);  // a shadow below the words; y down

    bool DestroyOnBack() const override { return true; }
    void OnBack() override;
    int  Priority() const override { return 100000; }  // above the game's overlays, below its popup

protected:
    void OnEnable() override;
    void OnRevealAnimationStart() override;
    void OnRevealAnimationFinish() override;
    void OnHideAnimationFinish() override;

private:
    Button* FindButton(int button) const;
    Text*   FindButtonText(int button) const;

    Handle<Text>                m_TextTitle;
    Handle<Text>                m_TextBody;
    Handle<GameObject>          m_LoadingBar;
    std::vector<Handle<Button>> m_Buttons;  // ok, cancel, yes, no
    ButtonPress                 m_OnPress;
    std::function<void()>       m_OnHidden;
};
}
