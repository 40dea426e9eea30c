# From the start of the program through selection, den and map into the first city.
seed 7
until scene "main menu" 30
set vorldonetutorial[0] 1
until object btnstartgame 10
click btnstartgame
until scene "vorl selection" 5
run 1
click btnselectvorl
run 1
click btnannihilate
until scene "upgrade" 5
run 2
click btntutorialupgradeok
run 0.5
click btncities
run 3
click btncity1
run 1
click btncitygo
until scene "ingame" 5
run 1
expect cityselected = 0
expect faults = 0
