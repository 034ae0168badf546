// clang-format off
#pragma once
// Texts that are there before the message banks: TEXT(number, text), ERROR_TEXT(server result code, text).
#define GAME_TEXTS(TEXT) \
    TEXT(TITLE_TOP_001, "お客様コード") \
    TEXT(TITLE_TOP_002, "未発行") \
    TEXT(TERMS_OF_SERVICE_001, "利用規約確認") \
    TEXT(TERMS_OF_SERVICE_002, "本ゲームをプレイするには\n利用規約に同意していただく必要がございます。\n下記より利用規約をご確認ください。") \
    TEXT(TERMS_OF_SERVICE_003, "同意していただけない場合は、\nゲームを利用していただくことができません。\nタイトル画面に戻してよろしいですか？\n") \
    TEXT(TERMS_OF_SERVICE_004, "利用規約が更新されました。\n本ゲームのプレイを続けるには、再度利用規約に\nついて同意していただく必要がございます。") \
    TEXT(MAINTE_ERROR_DIALOG, "メンテナンス中です") \
    TEXT(MAINTE_BUTTON_001, "公式サイト") \
    TEXT(MAINTE_BUTTON_002, "タイトルへ戻る") \
    TEXT(ERROR_PAGE_NEW_APRI_001_AND, "アプリケーションに\n新しいバージョンがあります。\n\n更新して再起動してください。") \
    TEXT(ERROR_PAGE_NEW_APRI_001_IOS, "アプリケーションに\n新しいバージョンがあります。\n\n更新して再起動してください。") \
    TEXT(ERROR_PAGE_NEW_APRI_001_PC, "アプリケーションに\n新しいバージョンがあります。\n\n更新して再起動してください。") \
    TEXT(ERROR_PAGE_NEW_APRI_002_AND, "メンテナンス中です。\n新しいアプリが見つかりました") \
    TEXT(ERROR_PAGE_NEW_APRI_002_IOS, "メンテナンス中です。\n新しいアプリが見つかりました") \
    TEXT(ERROR_PAGE_NEW_APRI_002_PC, "メンテナンス中です。\n新しいアプリが見つかりました") \
    TEXT(ERROR_PAGE_NEW_APRI_003_AND, "ストアを開く") \
    TEXT(ERROR_PAGE_NEW_APRI_003_IOS, "ストアを開く") \
    TEXT(ERROR_PAGE_NEW_BINARY_001, "新しいデータが見つかりました。\nタイトルに戻ります。\n") \
    TEXT(ERROR_PAGE_TIMEOUT, "通信がタイムアウトしました。\n通信環境の良い場所に移動していただくか\n時間を置いてから再度お試しください。\n") \
    TEXT(ERROR_PAGE_JSON_CONVERT, "通信が正常に終了しませんでした。\n") \
    TEXT(CACHE_CLEAR_001, "ダウンロードしたデータを削除しますか？\nプレイ中のセーブデータは削除されません。\n\n<color=yellow>※キャッシュ削除後は再度データをダウンロードしますので、\n通信状況により時間が掛かることがあります。</color>\n") \
    TEXT(CACHE_CLEAR_002, "ダウンロードしたデータの削除が完了しました。\n") \
    TEXT(ACCOUNT_CONNECT_001, "機種変更などで、今までと同じセーブデータで遊びたい場合に\nデータを引き継ぐことができます。\n\n引き継ぎ用のパスワードを未登録の方は、「<color=yellow>パスワード登録</color>」を選んでください。\nセーブデータを引き継ぐ場合は、「<color=yellow>引き継いでプレイ</color>」を選んでください。") \
    TEXT(ACCOUNT_CONNECT_002, "データ引き継ぎに使用するパスワードを入力してください。\nパスワードは<color=yellow>8～20文字</color>、\n<color=yellow>半角英小文字・英大文字・数字を1種ずつ含む必要</color>があり、記号は使用できません。") \
    TEXT(ACCOUNT_CONNECT_003, "<color=yellow>お客様コード</color> と <color=yellow>パスワード</color> を入力し、\n「引き継いでプレイ」を選択してください。\n※パスワード未登録の場合は、「パスワード登録」より登録を行ってください。") \
    TEXT(ACCOUNT_CONNECT_003_2, "データ引き継ぎを行うと、\n引き継ぎ元の端末と引き継ぎ先の端末で、同じデータをプレイできます。\n\n<color=yellow>【ご確認ください】\n・それぞれの端末で別のデータをプレイできなくなります。\n・既にプレイデータが端末に存在する場合は上書きされます。\n上書きされたデータはプレイできなくなり、所持している\nダイヤ、アイテム、キャラクターなども使用できなくなります。\n・上書きされたデータは、他の端末への\n「データ引き継ぎ」が行えなくなります。</color>\n\nデータ引き継ぎを行いますか？\n") \
    TEXT(ACCOUNT_CONNECT_004, "お客様コード") \
    TEXT(ACCOUNT_CONNECT_005, "パスワード") \
    TEXT(ACCOUNT_CONNECT_006, "お客様コードをコピーしました。") \
    TEXT(ACCOUNT_CONNECT_007, "パスワードを登録しました。\n下記の <color=yellow>お客様コード</color> と、 <color=yellow>パスワード</color> は\n引き継ぎ先の端末で必要になります。\n<color=yellow>※スクリーンショットやメモにて大切に保管してください。</color>\n") \
    TEXT(ACCOUNT_CONNECT_008, "パスワードを入力") \
    TEXT(ACCOUNT_CONNECT_009, "お客様コードを入力") \
    TEXT(ACCOUNT_CONNECT_010, "データ引き継ぎ完了") \
    TEXT(ACCOUNT_CONNECT_011, "データの引き継ぎが完了しました。\n") \
    TEXT(ACCOUNT_CONNECT_012, "データ引き継ぎ失敗") \
    TEXT(ACCOUNT_CONNECT_013, "お客様コードまたはパスワードが正しくありません。\nご確認の上、もう一度入力してください。\n(エラーコード：{%0})") \
    TEXT(ACCOUNT_CONNECT_014, "パスワードが不適切です。\nパスワードは8～20文字、半角英小文字・英大文字・数字を\n1種ずつ含む必要があり、記号は使用できません。\n") \
    TEXT(WEBVIEW_HEADER, "お知らせ") \
    TEXT(WEBVIEW_TITLE_001, "利用規約") \
    TEXT(WEBVIEW_TITLE_002, "お問い合わせ") \
    TEXT(WEBVIEW_TITLE_OFFICIAL_SITE, "グラナクONLINE公式サイト") \
    TEXT(WEBVIEW_TITLE_PRIVACY_POLICY, "プライバシーポリシー") \
    TEXT(INPUT_KEYBOARD_DEF, "入力してください") \
    TEXT(INPUT_DIALOG_COMMENT_PLAYER_NAME, "※プレイヤー名は後から変更可能です") \
    TEXT(INPUT_DIALOG_COMMENT_CUSTOMER_CODE, "") \
    TEXT(INPUT_DIALOG_COMMENT_PASSWORD1, "※記号使用不可") \
    TEXT(INPUT_DIALOG_COMMENT_PASSWORD2, "※記号使用不可") \
    TEXT(INPUT_DIALOG_HEADER_PLAYER_NAME, "プレイヤー名を入力してください（10文字まで）") \
    TEXT(INPUT_DIALOG_HEADER_CUSTOMER_CODE, "引き継ぎ登録時に表示されていたお客様コードを入力してください。") \
    TEXT(INPUT_DIALOG_HEADER_PASSWORD1, "パスワードには、半角の数字・英大文字・英小文字それぞれ1文字以上を含めた、\n8文字以上20文字以下で入力してください。") \
    TEXT(INPUT_DIALOG_HEADER_PASSWORD2, "引き継ぎ登録時に登録したパスワードを入力してください。") \
    TEXT(AND_PERMISSION_TEXT_001, "アプリを開始するには、ユーザーデータを\nストレージに保存する必要があります。\n保存するために、ファイルアクセスの許可を行ってください。") \
    TEXT(AND_PERMISSION_TEXT_002, "端末内のアプリケーション情報画面より権限を選択し、\nストレージへの保存を許可してください。") \
    TEXT(AND_PERMISSION_TEXT_003, "このゲームをプレイするには\nストレージへデータを保存するための\nアクセス許可が必要になります。\n\nストレージにデータを保存することにより\nアプリを削除して再インストールしても\nプレイを継続することが可能です。") \
    TEXT(TITLE_CAUTION_TEXT, "【 ご注意 】\n\nこのアプリは基本無料で遊べますが、\n一部有料のアイテムを買うこともできます。\n\n\n【 未成年（１８歳未満）の方へ 】\n\nゲームを始めるには、保護者の許可が必要です。\nゲームの利用方法（利用時間等）は、保護者とよく相談して決めてください。\nまた、有料のアイテムを買うときは、保護者に許可をもらうか、\n一緒に買うようにしてください。\n\n\n<color=#808080>＜ 確認したら画面をタッチ ＞</color>") \
    TEXT(TITLE_CASHDELETE_ERROE_TEXT, "キャッシュデータを一部削除できませんでした。\n\n<color=yellow>※使用中のデータ等は削除されないことがあります。</color>\n") \
    TEXT(TITLE_BTN_TEXT_MENU_TOP, "メニュー") \
    TEXT(TITLE_BTN_TEXT_DATA_TOP, "データ引き継ぎ") \
    TEXT(TITLE_BTN_TEXT_CACHE_TOP, "キャッシュ削除") \
    TEXT(TITLE_BTN_TEXT_MENU_1, "利用規約") \
    TEXT(TITLE_BTN_TEXT_MENU_2, "お問い合わせ") \
    TEXT(TITLE_BTN_TEXT_MENU_3, "公式サイト") \
    TEXT(TITLE_BTN_TEXT_MENU_4, "プライバシーポリシー") \
    TEXT(TITLE_BTN_TEXT_DATA_1, "パスワード登録") \
    TEXT(TITLE_BTN_TEXT_DATA_2, "引き継いでプレイ") \
    TEXT(TITLE_BTN_TEXT_CANCEL, "キャンセル") \
    TEXT(TITLE_BTN_TEXT_DATA_3, "登録する") \
    TEXT(TITLE_BTN_TEXT_OK, "OK") \
    TEXT(TITLE_BTN_TERMS_1, "利用規約確認") \
    TEXT(TITLE_BTN_TERMS_2, "同意する") \
    TEXT(TITLE_BTN_TERMS_3, "同意しない") \
    TEXT(TITLE_BTN_TERMS_4, "選び直す") \
    TEXT(TITLE_BTN_YES, "はい") \
    TEXT(TITLE_BTN_NO, "いいえ") \
    TEXT(TITLE_BTN_DECIDE, "はい") \
    TEXT(TITLE_BTN_CANCEL, "いいえ") \
    TEXT(EXE_CLOSE_DIALOG_TEXT, "ゲームを終了しますか？\n") \
    TEXT(EXE_CLOSE_DIALOG_BTN_YES, "はい") \
    TEXT(EXE_CLOSE_DIALOG_BTN_NO, "いいえ") \
    TEXT(ERROR_PAGE_PC_ERR_10104, "エラーコード：10104\n別の端末でログインされた為\nセッションが切れました。\nゲームを終了します。") \
    TEXT(TITLE_DIALOG_ERROR_ACCOUNT, "アカウントの取得に失敗しました。\n新規アカウントを作成してはじめますか？") \
    TEXT(TITLE_DIALOG_ERROR_OPTION, "エラーコード：31\nオプションファイルの読み込みに失敗しました。") \
    TEXT(TITLE_DIALOG_ERROR_DATALOAD, "エラーコード：32\nデータダウンロードに失敗しました。") \
    TEXT(TITLE_DIALOG_ERROR_TERMS, "エラーコード：33\n利用規約の確認に失敗しました。") \
    TEXT(TITLE_DIALOG_ERROR_PERMISION, "エラーコード：34\nパーミッション確認中にエラーが発生しました。") \
    TEXT(TITLE_DIALOG_ERROR_MAINTE, "エラーコード：35\nメンテナンス情報の取得に失敗しました。") \
    TEXT(TITLE_DIALOG_ERROR_FILEVERSION, "エラーコード：36\nファイルバージョンの取得に失敗しました。") \
    TEXT(TITLE_CONFIRM, "確認") \
    TEXT(TITLE_DIALOG_ERROR_STORAGESIZE, "ストレージの空き容量が少なくなっております。\nこのままゲームを開始すると、\n予期せぬ不具合が発生する可能性があります。\nタイトル画面の「キャッシュ削除」からキャッシュをクリア、\nもしくは、不要なデータを削除していただき、\n空き容量を確保してからゲームを開始することをお勧めします。") \
    TEXT(INPUT_DIALOG_DEFAULT_NAME, "モルウィク ペラート") \
    TEXT(TITLE_HEADR_NAME, "名前入力") \
    TEXT(TITLE_HEADR_GUILD_NAME, "連合名入力") \
    TEXT(TITLE_HEADR_CORPS_NAME, "部隊名入力") \
    TEXT(TITLE_HEADR_COMMENT, "コメント入力") \
    TEXT(TITLE_HEADR_MESSAGE, "メッセージ入力") \
    TEXT(TITLE_HEADR_ID, "ID入力") \
    TEXT(TITLE_HEADR_CUSTOMER_CODE, "お客様コード入力") \
    TEXT(TITLE_HEADR_PASSWARD, "パスワード入力") \
    TEXT(TITLE_HEADR_PHRASE, "定型文入力") \
    TEXT(TITLE_HEADR_SERIAL_CODE, "特典コード入力") \
    TEXT(RELOGIN_NOTICE, "トルヴィン：ヴェルモア町が危ない……　お前に、街を託したい。") \
    TEXT(WIN_HD_TEXT01, "確認") \
    TEXT(TITLE_BTN_TEXT_TRANSACTION_LAW, "特定商取引法\n第12条の6に基づく表示") \
    TEXT(TITLE_BTN_TEXT_TRANSACTION_LAW_2, "特定商取引法第12条の6に基づく表示") \
    TEXT(OFFER_WALL_NONE, "いまは、お得な話がありません。\nまたあとで、のぞいてみてください。")

#define GAME_ERROR_TEXTS(ERROR_TEXT) \
    ERROR_TEXT(10101, "エラーコード：10101\nこのゲームIDは、現在停止されています。\nゲームをプレイすることができません。\n") \
    ERROR_TEXT(20228, "エラーコード：20228\nすでに別のPC用IDに引き継いでおります。\n一つのデータから引き継げるPC用IDは一つまでとなります。\n") \
    ERROR_TEXT(20232, "エラーコード：20232\nデータ連動出来ないアカウントです。\n") \
    ERROR_TEXT(20231, "エラーコード：20231\n入力いただいたお客様コードは、\nお客様ご自身のコードとなりますので\n引き継ぐ事はできません。\n") \
    ERROR_TEXT(20233, "エラーコード：20233\nVORN IDに紐付いてたアカウントのため\n別プラットフォームIDにデータ連動出来ません。\n") \
    ERROR_TEXT(20229, "エラーコード：20229\nお客様コード、もしくはパスワードが合っていません。\n") \
    ERROR_TEXT(20230, "エラーコード：20230\nお客様コード、もしくはパスワードが合っていません。\n") \
    ERROR_TEXT(20234, "エラーコード：20234\n別プラットIDに紐付いてたアカウントのため\nVORN IDにデータ連動できません。\n") \
    ERROR_TEXT(20918, "エラーコード：20918\n使用出来ない単語が含まれています。\n") \
    ERROR_TEXT(10206, "エラーコード：10206\nただいま、サーバーが混み合っております。\n10分ほどお待ちいただいてから、ゲームを\n再開してください。\n") \
    ERROR_TEXT(10205, "エラーコード：10205\nただいま、サーバーが混み合っております。\n10分ほどお待ちいただいてから、ゲームを\n再開してください。\n")
