import QtQuick

RankListEntryView { medal: medals[1] }
